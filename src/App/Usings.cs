global using System.Globalization;
global using System.Numerics;
global using Halvost.Engine;
global using Halvost.Engine.Desktop;
global using Halvost.Game;
