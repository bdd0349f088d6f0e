global using System.Globalization;
global using System.Numerics;
global using Cfg.Battle;
global using Cfg.Global;
global using Cfg.Purchase;
