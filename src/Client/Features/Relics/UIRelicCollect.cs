namespace Halvost.UI;

/// <summary>Every relic with what it does, under the heads of their classes.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIRelicCollect : UIPopup<UIRelicCollectComps>
{
    readonly List<(CfgRelicClass Class, CollectTypeComps Head)> heads = [];
    readonly List<(CfgRelic Relic, RelicCollectComps Row)> rows = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList)
        {
            var head = Templates.Create<CollectTypeComps>(Comps.mTransContent);
            heads.Add((type, head));
            SpriteLoadHelper.LoadSprite(head.mImgIcon, type.IconPath);
            foreach (var id in type.Ids) rows.Add((TableMgr.Tables.TbRelic.Get(id), Templates.Create<RelicCollectComps>(Comps.mTransContent)));
            head.mTglFold.onValueChanged = isOn =>
            {
                head.mTransFoldOut.SetActive(isOn);
                head.mTransFoldIn.SetActive(!isOn);
                foreach (var (relic, row) in rows)
                    if (relic.Class == type.Class) row.Root.SetActive(isOn);
            };
        }
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        foreach (var (type, head) in heads) head.mTmpName.Value = L10nHelper.Text(type.Name);
        foreach (var (relic, row) in rows)
        {
            var used = DataMgr.Inst.GetUsingRelicId((int)relic.Class);
            row.mRelicGridCompsRelic.InitCollect(relic.Id, used);
            row.mTransInUse.SetActive(relic.Id == used);
            row.mTmpName.Value = L10nHelper.Text(relic.Name);
            row.mTmpDesc.Value = DataMgr.Inst.GetRelicDesc(relic);
        }
    }
}
