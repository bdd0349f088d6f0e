namespace Halvost.Server;

sealed class UserEmailList : Handler<C2SUserEmailList, S2CUserEmailList>
{
    protected override S2CUserEmailList Answer(Call call, C2SUserEmailList request)
    {
        PostOffice.Clear(call.Player);
        return new() { MailDatas = { call.Player.Data.MailDatas } };
    }
}

/// <summary>Claims one letter, or with no id whatever can be claimed. One without rewards is done with then, too.</summary>
sealed class UserEmailRewardRecv : Handler<C2SUserEmailRewardRecv, S2CUserEmailRewardRecv>
{
    protected override S2CUserEmailRewardRecv Answer(Call call, C2SUserEmailRewardRecv request)
    {
        var (got, letters, reply) = (new Receipt(), call.Player.Data.MailDatas, new S2CUserEmailRewardRecv());
        if (request.Id.Length > 0)
        {
            var letter = letters.FirstOrDefault(l => l.Id == request.Id && PostOffice.IsOpen(l, call.Now)) ?? throw new Refusal(ErrorCode.EmailNonExistent);
            Call.Require(letter.MailState != MailState.Receive, ErrorCode.EmailRewardReceived);
            Claim(letter);
        }
        else
            foreach (var letter in letters)
                if (letter.MailState != MailState.Receive && PostOffice.IsOpen(letter, call.Now)) Claim(letter);
        reply.DropDatas.Add(got.Gains);
        return reply;

        void Claim(MailData letter)
        {
            letter.MailState = MailState.Receive;
            reply.Ids.Add(letter.Id);
            got.Add(call.Player.Bag.AddWritten(letter.Rewards.Select(reward => new Item { Id = reward.Key, Num = Bag.Parse(reward.Value) })));
        }
    }
}

/// <summary>Throws one letter away, or with no id all that the player is done with.</summary>
sealed class UserEmailRemove : Handler<C2SUserEmailRemove, S2CUserEmailRemove>
{
    protected override S2CUserEmailRemove Answer(Call call, C2SUserEmailRemove request)
    {
        var letters = call.Player.Data.MailDatas;
        MailData[] gone = [.. letters.Where(l => request.Id.Length > 0 ? l.Id == request.Id : l.MailState is MailState.Read or MailState.Receive)];
        Call.Require(gone.Length > 0 || request.Id.Length == 0, ErrorCode.EmailNonExistent);
        foreach (var letter in gone) letters.Remove(letter);
        return new() { Ids = { gone.Select(l => l.Id) } };
    }
}
