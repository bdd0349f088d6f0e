namespace Halvost.Battle;

public enum BattleCamp { Player, Enemy }
