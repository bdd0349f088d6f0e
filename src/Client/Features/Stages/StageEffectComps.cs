namespace Halvost.UI;

/// <summary>A rule that makes a fight unlike others.</summary>
public sealed partial class StageEffectComps
{
    /// <param name="explain">A tap on one; without it a line tells what the rule does.</param>
    public static void Show(IReadOnlyList<StageEffectComps> tags, IReadOnlyList<int> ids, Action<StageEffectComps, CfgDungeonEffect>? explain = null)
    {
        for (var i = 0; i < tags.Count; i++)
        {
            var tag = tags[i];
            var effect = i < ids.Count ? TableMgr.Tables.TbDungeonEffect.GetOrDefault(ids[i]) : null;
            tag.Root.SetActive(effect is not null);
            if (effect is null) continue;
            SpriteLoadHelper.LoadSprite(tag.mImgBg, effect.Bg);
            tag.mTmpName.Value = L10nHelper.Text(effect.Name);
            tag.mBtnBg.onClick = () =>
            {
                if (explain is null) ShowCommonTipsEvent.SendEventMessage(Describe(effect));
                else explain(tag, effect);
            };
        }
    }

    public static string Describe(CfgDungeonEffect effect)
    {
        var changes = effect.AttackerEffects.Count > 0 ? effect.AttackerEffects : effect.EnemyEffects;
        return L10nHelper.Text(effect.Dsc, Percent(0), Percent(1), Percent(2));

        string Percent(int i) => i < changes.Count ? BigIntegerFormatter.AAFormatPercent(changes[i].Value) + "%" : "";
    }
}
