namespace Cfg;

public enum RelicClass
{
    None = 0,
    Stone = 1,
    Book = 2,
    MagicLamp = 3,
    Horn = 4,
    Banner = 5,
    Reel = 6,
    Cup = 7,
}
