using System.Security.Cryptography;

namespace Vyr.Servers;

/// <summary>A password as it is kept. Computing one is slow on purpose, so it is done outside the lobby's lock.</summary>
internal sealed record Password(byte[] Salt, byte[] Hash)
{
    private const int Iterations = 100_000, HashSize = 32, SaltSize = 16;

    /// <param name="known">Its salt makes the two comparable; null takes a new one.</param>
    public static Password Of(string text, Password? known)
    {
        var salt = known?.Salt ?? RandomNumberGenerator.GetBytes(SaltSize);
        return new(salt, Rfc2898DeriveBytes.Pbkdf2(text, salt, Iterations, HashAlgorithmName.SHA256, HashSize));
    }

    public bool Is(Password? other) => other != null && CryptographicOperations.FixedTimeEquals(Hash, other.Hash);
}
