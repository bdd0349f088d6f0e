namespace Halvost.UI;

/// <summary>Every relic with what it does, under the heads of their classes.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIRelicCollect : UIPopup<UIRelicCollectComps>
{
    /// <summary>In the order of the rows.</summary>
    List<CfgRelic> relics = [];

    List<RelicCollectComps> Rows => Comps.mRelicCollectCompsRelicList;

    protected override void OnCreate()
    {
        base.OnCreate();
        relics = TableMgr.Tables.TbRelic.DataList.FindAll(relic => !relic.IsLent);
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList)
        {
            var head = Comps.mCollectTypeCompsTypeList[(int)type.Class - 1];
            SpriteLoadHelper.LoadSprite(head.mImgIcon, type.IconPath);
            head.mTglFold.onValueChanged = isOn =>
            {
                head.mTransFoldOut.SetActive(isOn);
                head.mTransFoldIn.SetActive(!isOn);
                for (var i = 0; i < relics.Count; i++)
                    if (relics[i].Class == type.Class) Rows[i].Root.SetActive(isOn);
            };
        }
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList) Comps.mCollectTypeCompsTypeList[(int)type.Class - 1].mTmpName.Value = L10nHelper.Text(type.Name);
        for (var i = 0; i < relics.Count; i++)
        {
            var (relic, row) = (relics[i], Rows[i]);
            var used = DataMgr.Inst.GetUsingRelicId((int)relic.Class);
            row.mRelicGridCompsRelic.InitCollect(relic.Id, used);
            row.mTransInUse.SetActive(relic.Id == used);
            row.mTmpName.Value = L10nHelper.Text(relic.Name);
            row.mTmpDesc.Value = DataMgr.Inst.GetRelicDesc(relic);
        }
    }
}
