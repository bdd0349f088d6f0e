namespace Halvost.App;

/// <summary>Why the game ends or doesn't begin, where it can't say so in its own window.</summary>
static class LastWords
{
    // There may be neither texts nor a language to choose yet.
    const string incomplete = """
        Halvost lacks files that belong beside it. Unpack the whole folder and start it there.

        游戏缺少必要的文件。请解压整个文件夹，再从那里启动。

        게임에 필요한 파일이 없습니다. 폴더 전체의 압축을 푼 뒤 그 안에서 실행해 주세요.
        """;

    /// <summary>What the player can do about it, or what is known.</summary>
    public static string Of(Exception fault) =>
        fault.GetBaseException() is var cause and not (DllNotFoundException or BadImageFormatException) ? cause.Message : incomplete;

    /// <param name="toRead">For the console.</param>
    /// <param name="toPlayer">For whoever has none.</param>
    /// <param name="isWatched">Somebody is there to close a box.</param>
    public static void Tell(string toRead, string toPlayer, bool isWatched)
    {
        Console.Error.WriteLine(toRead);
        if (isWatched) SystemBox.Show("Halvost", toPlayer);
    }
}
