namespace Halvost.Rules;

/// <summary>Something in the market's own shop; the price is in market points.</summary>
public sealed class MarketGoods
{
    public int Id { get; set; }
    public int Num { get; set; }
    public int Price { get; set; }
    public bool IsBought { get; set; }
}

/// <summary>The player's market, as the game keeps it. Times are Unix seconds.</summary>
public sealed class GameMarketData
{
    public BigInteger Coins { get; set; }
    public BigInteger Points { get; set; }

    /// <summary>When this market closes for good; 0 before the first.</summary>
    public long EndTimeStamp { get; set; }

    /// <summary>By type: level, and a bit for each site that has been opened.</summary>
    public Dictionary<int, (int Level, int Sites)> WorkbenchDatas { get; set; } = [];

    public List<MarketWorker> WorkerData { get; set; } = [];
    public List<MarketConsumer> ConsumerData { get; set; } = [];

    public List<int> Ability { get; set; } = [];
    public List<int> CompletedQuestIds { get; set; } = [];

    /// <summary>Tasks of an earlier market whose goods the world still has to hand over.</summary>
    public List<int> OwedQuestIds { get; set; } = [];

    public int CurFixedShopItemIndex { get; set; }
    public List<MarketGoods> ShopItems { get; set; } = [];

    /// <summary>The day of these goods, by the game's calendar.</summary>
    public long ShopDay { get; set; }

    /// <summary>Refreshes that were paid with gems today.</summary>
    public int RefreshShopCount { get; set; }

    /// <summary>What each workbench has sold.</summary>
    public Dictionary<int, int> ItemSaleNum { get; set; } = [];

    /// <summary>From when on income waits for the player; 0 until somebody asks.</summary>
    public long OfflineStartTime { get; set; }

    /// <summary>Seconds in which sales still pay double. They pass only while the player is there.</summary>
    public int DoubleRewardsTime { get; set; }

    /// <summary>By row of the shop: purchases that this record has had its share of. Null in records from before they were counted.</summary>
    public Dictionary<int, int>? Honoured { get; set; }
}
