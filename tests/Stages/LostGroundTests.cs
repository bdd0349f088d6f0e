using Halvost.Tests.Net;

namespace Halvost.Tests.Stages;

/// <summary>Lost rounds throw a player back, and he wins his way forward again.</summary>
public class LostGroundTests
{
    const int Best = 60, Lost = 3;

    [Fact]
    public void TheWayBackPaysGoldAloneAndTheIncomeOfTheNightStays()
    {
        using var online = new Online(tables: Field.Rows());
        online.Enter(23);
        online.World.Do(online.Player, call =>
        {
            call.Player.Pass(Best);
            call.Player.Unlock(SystemUnLockType.OfflineReward);
            call.Player.Data.StageData.CurMainStageId = Best + 1;
            call.Player.Data.OfflineData.RecoveryTime = (int)call.Now - 10 * 3600;
        });
        online.Enter(23);
        var (night, held) = (Night(), Held());

        for (var i = 0; i <= Lost; i++) Report(StageVerifyType.StageVerifyFail);
        Assert.Equal(Best + 1 - Lost, StageService.Inst.StageData.CurMainStageId);
        Assert.Equal(night, Night());
        while (StageService.Inst.StageData.CurMainStageId <= Best)
        {
            Report(StageVerifyType.StageVerifyRechallenge);
            BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.MainLine).Add(new() { Target = new() { Type = BattleRoleType.Enemy, Index = 1, NewHp = "0" }, DeltaValue = "-1" });
            Report(StageVerifyType.StageVerifyPass);
        }
        Assert.Equal(night, Night());
        Assert.Equal([Bag.IdOf(PropsType.Gold)], Held().Except(held).Select(item => item.Key));

        void Report(StageVerifyType type)
        {
            var at = StageService.Inst.StageData;
            Assert.Equal(ErrorCode.None, online.Until(StageService.Inst.RequestMainStageUpdate(type, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop)).Error);
            online.Step(2);
        }

        OfflineData Night() => online.Until(OfflineService.Inst.RequestCalculate()).Reply!.OfflineData;

        Dictionary<int, string> Held() => new(online.Player.Data.PropsData.Props);
    }
}
