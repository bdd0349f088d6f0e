namespace Halvost.Game;

public sealed partial class DataMgr
{
    [Badge(PropsType.Head, PropsType.HeadBox, PropsType.PlayerTitle)]
    void CheckDecoBadge()
    {
        Check(RedDotMgr.PlayerHead, PropsType.Head);
        Check(RedDotMgr.PlayerHeadBox, PropsType.HeadBox);
        Check(RedDotMgr.PlayerTitle, PropsType.PlayerTitle);

        void Check(string parent, PropsType type)
        {
            foreach (var item in TableMgr.Tables.TbProps.OfType(type)) Show(Node(parent, RedDotMgr.GetPropsRedDotName(item)), NewPlayerDecos.Contains(item.Id));
        }
    }
}
