namespace Halvost.UI;

public sealed partial class PetStageComps
{
    /// <summary>One of the player's own pets.</summary>
    public void Show(int petId) => Show(petId, DataMgr.Inst.GetPetFightPower(petId));

    public void Show(int petId, BigInteger power)
    {
        var pet = TableMgr.Tables.TbPet.Get(petId);
        TableMgr.Tables.TbUnitStyle.Get(pet.UnitStyleId).SetSpine(mSpinepet);
        mTmpPower.Value = BigIntegerFormatter.AAFormat(power);
        SpriteLoadHelper.LoadSprite(mImgSeat, $"kit/stand-{pet.Rarity.ToString().ToLowerInvariant()}");
    }
}
