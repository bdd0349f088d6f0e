using Cfg.Market;

namespace Halvost.UI;

public sealed partial class MarketAbilityComps
{
    CfgMarketAbility? shown;

    public void Init(CfgMarketAbility ability)
    {
        // Where one was bought, the next one moves up.
        if (ability != shown) mBtnUpgrade.Node.Renew(isNext: true);
        shown = ability;
        SpriteLoadHelper.LoadSprite(mImgIcon, ability.Icon);
        mTmpName.Value = L10nHelper.Text(ability.Name);
        mTmpDesc.Value = GetDesc(ability);
        var coins = DataMgr.Inst.GetPropsNum(PropsType.MarketCoin);
        mTmpCost.ShowPrice(PropsType.MarketCoin, ability.Cost, coins);
        var canPay = coins >= ability.Cost;
        mImgUpgrade.Sprite = Templates.Sprites?.Invoke(canPay ? "kit/button-gold" : "kit/button-gray");
        if (canPay) mRedPointCompsItemRedPoint.Show(RedDotType.RedDot);
        else mRedPointCompsItemRedPoint.Hide();
        mBtnUpgrade.onClick = () => DataMgr.Inst.UpgradeMarketAbility(ability);
    }

    public static string GetDesc(CfgMarketAbility ability)
    {
        var text = L10nHelper.Text(ability.Desc);
        return ability.Type == MarketAbility.PriceRatio ? string.Format(CultureInfo.InvariantCulture, text, $"{ability.Param / 100}%") : text;
    }
}
