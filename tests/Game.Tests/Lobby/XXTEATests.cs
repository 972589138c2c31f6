using System.Text;

namespace Vyr.Tests;

public class XXTEATests
{
    private const string Password = "0123456789abcdef";
    private static readonly byte[] Key = Encoding.ASCII.GetBytes(Password);

    [Fact]
    public void TheCipherIsThePublishedOne()
    {
        var words = XXTEA.Encrypt(new uint[2], new uint[4]);
        Assert.Equal([0x053704AB, 0x575D8C80], words);
        Assert.Equal(new uint[2], XXTEA.Decrypt(words, new uint[4]));
    }

    [Fact]
    public void MessagesCarryTheirLength()
    {
        var sealedBytes = XXTEA.Encrypt("hello"u8.ToArray(), Key);
        Assert.Equal(12, sealedBytes.Length);
        Assert.Equal("hello"u8.ToArray(), XXTEA.Decrypt(sealedBytes, Key));
        Assert.Null(XXTEA.Decrypt(sealedBytes, "another key"u8.ToArray()));
        Assert.Equal(XXTEA.Encrypt([1], "12345678"), XXTEA.Encrypt([1], "1234567812345678"));
        Assert.Throws<ArgumentException>(() => XXTEA.Encrypt([1], "1234567"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(13)]
    [InlineData(16)]
    [InlineData(200_000)]
    public void ContentFilesComeBackWhole(int size)
    {
        var plain = new byte[size];
        new Random(size).NextBytes(plain);
        var file = XXTEA.EncryptAsset(plain, Password);
        Assert.Equal(plain, XXTEA.DecryptAsset(file, Password, false));

        var pooled = XXTEA.DecryptAsset(file, Password, true)!;
        Assert.Same(XXTEA.getBufferByDesiredSize(size), pooled);
        Assert.Equal(plain, pooled[..size]);
        Assert.Equal(0, pooled[size]);

        file[^1] ^= 1;
        Assert.Null(XXTEA.DecryptAsset(file, Password, false));
    }
}
