using System.Security.Cryptography;
using System.Text;

namespace Halvost.Game;

/// <summary>Texts that must not stand on the disk in the clear: nonce, tag and cipher text in Base64.</summary>
static class Secret
{
    const int nonceSize = 12;
    const int tagSize = 16;
    const string key = "local-store";

    /// <summary>Has the key at hand: the system may take its time to give it.</summary>
    public static void Prepare()
    {
        var keys = Platform.Keys;
        Task.Run(() => keys.Get(key)).Forget();
    }

    /// <param name="purpose">Must be the same for decryption, so that no secret can be put in another one's place.</param>
    public static string Encrypt(string text, string purpose)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var result = new byte[nonceSize + tagSize + plain.Length];
        var (nonce, tag, cipher) = Split(result);
        RandomNumberGenerator.Fill(nonce.Span);
        using var aes = new AesGcm(Platform.Keys.Get(key), tagSize);
        aes.Encrypt(nonce.Span, plain, cipher.Span, tag.Span, Encoding.UTF8.GetBytes(purpose));
        return Convert.ToBase64String(result);
    }

    /// <summary>Null when the text is damaged or was made with another key.</summary>
    public static string? Decrypt(string secret, string purpose)
    {
        try
        {
            var bytes = Convert.FromBase64String(secret);
            if (bytes.Length < nonceSize + tagSize)
                return null;
            var (nonce, tag, cipher) = Split(bytes);
            var plain = new byte[cipher.Length];
            using var aes = new AesGcm(Platform.Keys.Get(key), tagSize);
            aes.Decrypt(nonce.Span, cipher.Span, tag.Span, plain, Encoding.UTF8.GetBytes(purpose));
            return Encoding.UTF8.GetString(plain);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return null;
        }
    }

    static (Memory<byte> Nonce, Memory<byte> Tag, Memory<byte> Cipher) Split(Memory<byte> all) =>
        (all[..nonceSize], all.Slice(nonceSize, tagSize), all[(nonceSize + tagSize)..]);
}
