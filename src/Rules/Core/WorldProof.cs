using System.Security.Cryptography;
using System.Text;

namespace Halvost.Rules;

/// <summary>
/// How a world shows that it knows somebody, before his game tells it his login: any server may give itself the id of another.
/// Both texts follow from the id of his device, which only his game and his world have. The game says the first, the world the second.
/// </summary>
public static class WorldProof
{
    /// <param name="number">Another one each time.</param>
    public static (string Question, string Answer) Of(string device, string number)
    {
        var sum = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(device), Encoding.UTF8.GetBytes(number)));
        return (sum[..32], sum[32..]);
    }
}
