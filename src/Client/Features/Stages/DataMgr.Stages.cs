using Cfg;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshStageRedDots() => Badge(CheckStageBadge).Ask();

    [Badge(PropsType.GemKey, PropsType.GoldKey, PropsType.RelicKey, PropsType.TraitKey)]
    void CheckStageBadge()
    {
        foreach (var door in TableMgr.Tables.TbDungeonEnter.DataList)
            if (RedDotMgr.GetStageRedDotName(door.Type) is { } node)
                Show(node, IsOpen(door.UnLockType) && (GetPropsNum(door.KeyPropsId).Sign > 0 || StageService.Inst.GetDailyFreeNum(door.Type) > 0));
        Show(RedDotMgr.TraitFreeItem, IsOpen(SystemUnLockType.TraitStage) && !StageService.Inst.StageData.GotTraitDailyItem);
    }
}
