namespace Halvost.UI;

/// <summary>
/// Rewards on their way to where they are counted. What flies is owned already; only the number that the player sees
/// is lowered when a flight starts and rises with each icon that lands. Open from the home screen on.
/// </summary>
[Window(Constants.UITopOrder)]
public sealed partial class UIFloat : UIWindow<UIFloatComps>
{
    /// <summary>More icons would only hide each other.</summary>
    const int MostIcons = 30;

    readonly EventGroup eventGroup = new();

    /// <summary>What the player was given flies; the coins of enemies always do.</summary>
    public bool HasRewards
    {
        get
        {
            if (!IsCreated) return false;
            for (var i = 0; i < Comps.mTransTop.ChildCount; i++)
                if (Comps.mTransTop[i].ActiveSelf) return true;
            return false;
        }
    }

    protected override void OnCreate()
    {
        eventGroup.AddListener<FloatItemEvent>(FlyItems);
        eventGroup.AddListener<FloatPropNumEvent>(ShowAmount);
        eventGroup.AddListener<FloatEquipmentEvent>(FlyEquipment);
    }

    protected override void OnDestroy() => eventGroup.Clear();

    /// <summary>The coins of enemies pass behind what is said in the battle.</summary>
    protected override void OnUpdate()
    {
        if (!BattleMgr.Exists || BattleMgr.Inst.ServiceMgr.GetService<IBattleSceneHelper>().Signs is not { } signs) return;
        foreach (var item in Comps.mTransMiddle)
            if (item.ActiveSelf && item[0].Get<Image>() is { } icon) icon.Color = Color.White.WithAlpha(1 - signs.ShareOverWords(icon.Node));
    }

    Vector2 FromScreen(Vector2 point) => Camera.Main?.ScreenToLocal(point, Root) ?? default;

    // ---- items ----

    void FlyItems(FloatItemEvent e)
    {
        var land = TableMgr.Tables.TbProps.Get(e.Type, e.Index) is { } row ? DataMgr.Inst.StartFlight(row.Id, e.DropNum) : static _ => { };
        var count = Math.Min(e.ImgCount, MostIcons);
        var isSeen = e.TopShow || UniWindowHelper.GetWindow<UIMain>() is { IsVisible: true };
        if (count < 1 || !isSeen)
        {
            if (!e.DropNum.IsZero) OnItemArrived(e, e.DropNum, land);
            return;
        }
        var start = FromScreen(e.ScreenPos);
        var (end, scale) = PurseOf(e.Type) is { } purse ? (ToHere(purse), 1) : DestinationOf(e.Type, e.Index) is { } to ? GetDestPosAndScale(to) : (default, 1);
        var share = e.DropNum / count;
        var left = count;
        for (var i = 0; i < count; i++)
            DoItemMove(e.TopShow ? Comps.mTransTop : Comps.mTransMiddle, e.Type, e.Index, Arrive, start, end, scale);

        // The last one to land brings what the division leaves.
        void Arrive() => OnItemArrived(e, --left > 0 ? share : e.DropNum - share * (count - 1), land);
    }

    static void OnItemArrived(FloatItemEvent e, BigInteger part, Action<BigInteger> land)
    {
        var sound = e.Type switch
        {
            PropsType.Gold or PropsType.MarketCoin => SoundType.CommonGetGold,
            PropsType.Gem or PropsType.MarketPoint => SoundType.CommonGetGem,
            _ => SoundType.CommonResourceReach,
        };
        // The few coins of each enemy land for hours.
        Events.Send(new SounndPlayEvent(sound, 256, false, null) { Volume = e.TopShow ? 1 : Math.Clamp(e.ImgCount / 6f, 0.4f, 1) });
        land(part);
        FloatItemArriveEvent.SendEventMessage(e.Type, e.Index, part);
    }

    /// <summary>The icon bursts out of the start, is pulled back on its way, and is caught at the end.</summary>
    static void DoItemMove(Node parent, PropsType type, int index, Action onOver, Vector2 start, Vector2 end, float scale)
    {
        if (AssetMgr.Inst.GetFloatItem(type) is not { } item)
        {
            onOver();
            return;
        }
        item.SetParent(parent);
        (item.AnchoredPosition, item.LocalScale) = (start, new(scale));
        var icon = item[0];
        var picture = icon.Get<Image>()!;
        picture.Color = Color.White;
        SpriteLoadHelper.LoadSprite(picture, IconOf(type, index));
        (icon.AnchoredPosition, icon.LocalScale) = (default, Vector2.One);

        var random = Random.Shared;
        double angle = random.NextDouble() * 2 * Math.PI, way = 0.8 + random.NextDouble() * 0.4, burst = 0.2 + random.NextDouble() * 0.2;
        var side = new Vector2((float)Math.Cos(angle), (float)Math.Sin(angle)) * random.Next(30, 80);
        item.DoAnchorPos(end, way).SetEase(Ease.InSine);
        Sequence.Create().SetTarget(icon)
            .Append(icon.DoAnchorPos(side, burst).SetEase(Ease.Linear))
            .Append(icon.DoAnchorPos(default, way - burst).SetEase(Ease.InSine))
            .Append(icon.DoScale(1.2f, 0.05).SetEase(Ease.OutSine))
            .Append(icon.DoScale(1, 0.05).SetEase(Ease.OutSine))
            .OnComplete(() =>
            {
                AssetMgr.Inst.ReturnFloatItem(type, item);
                onOver();
            });
    }

    static string IconOf(PropsType type, int index)
    {
        var tables = TableMgr.Tables;
        return type switch
        {
            PropsType.Weapon => tables.TbWeapon.GetOrDefault(index)?.IconPath,
            PropsType.Armor => tables.TbArmor.GetOrDefault(index)?.IconPath,
            PropsType.Skill => tables.TbSkill.GetOrDefault(index)?.IconPath,
            PropsType.Pet => tables.TbPet.GetOrDefault(index)?.IconPath,
            _ => (tables.TbProps.Get(type, index) ?? tables.TbProps.DataList.FirstOrDefault(p => p.Type == type))?.Icon,
        } ?? "";
    }

    // ---- amounts ----

    void ShowAmount(FloatPropNumEvent e)
    {
        if (AssetMgr.Inst.GetFloatNumItem() is not { } item) return;
        item.SetParent(e.TopShow ? Comps.mTransFloatText : Comps.mTransMiddle);
        (item.LocalScale, item.AnchoredPosition) = (Vector2.One, FromScreen(e.ScreenPos));
        var group = item.GetOrAdd<CanvasGroup>();
        group.Alpha = 1;
        var num = e.DropNum.ToString(CultureInfo.InvariantCulture);
        item[0].Get<Text>()!.Value = e.AdditionNum.Sign > 0
            ? string.Create(CultureInfo.InvariantCulture, $"<size=30><color=#FFE000>+{e.AdditionNum}</color></size><br>+{num}")
            : "+" + num;
        SpriteLoadHelper.LoadSprite(item[0][0].Get<Image>()!, IconOf(e.Type, e.Index));
        Sequence.Create().SetTarget(item)
            .Append(item.DoAnchorPosY(item.AnchoredPosition.Y + 100, 1).SetEase(Ease.Linear))
            .Append(group.DoFade(0, 0.3).SetEase(Ease.Linear))
            .OnComplete(() => AssetMgr.Inst.ReturnFloatNumItem(item));
    }

    // ---- equipment ----

    /// <summary>In a bow to the leader, wherever it walks.</summary>
    void FlyEquipment(FloatEquipmentEvent e)
    {
        if (TableMgr.Tables.TbEquipment.Get(e.Type, e.Level) is not { } piece || AssetMgr.Inst.GetFloatEquipmentItem() is not { } item)
        {
            e.OnOver?.Invoke();
            return;
        }
        SpriteLoadHelper.LoadRarityBg(item.Get<Image>()!, piece.Rarity);
        SpriteLoadHelper.LoadSprite(item[0].Get<Image>()!, piece.GetIconPath());
        item.SetParent(Comps.mTransTop);
        var start = new Vector2(e.StartPos.X, e.StartPos.Y);
        (item.LocalScale, item.WorldPosition) = (Vector2.One, start);
        Tween.Values(0f, 1f, 0.5, t =>
        {
            if (LeaderPosition() is not { } end)
            {
                item.SetActive(false);
                return;
            }
            var half = (end - start) * 0.5f;
            var side = half.Length() > 0.00001f ? Vector2.Normalize(new(half.Y, -half.X)) : default;
            item.WorldPosition = MathHelper.BezierFunc(start, half + 5 * side, end, t);
            item.LocalScale = new(1 - t);
        }).SetTarget(item).OnComplete(() =>
        {
            AssetMgr.Inst.ReturnFloatEquipmentItem(item);
            e.OnOver?.Invoke();
        });
    }

    static Vector2? LeaderPosition()
    {
        if (!BattleMgr.Exists || !BattleCameraMgr.Exists || Camera.Main is not { } camera) return null;
        return BattleMgr.Inst.ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player)?.View is { } view
            ? camera.ScreenToWorld(BattleCameraMgr.Inst.ToScreen(view.Node.WorldPosition))
            : null;
    }
}
