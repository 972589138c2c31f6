namespace Engine.Tests;

public sealed class MixBufferTests
{
    [Fact]
    public void TheMixerSeesWholeSheetsAndNeverAnOlderOne()
    {
        const int Last = 200_000;
        var orders = new MixBuffer();
        var game = new Thread(() =>
        {
            for (var i = 1; i <= Last; i++)
            {
                var sheet = orders.Begin();
                sheet.Voices[0].Number = sheet.Voices[^1].Number = i;
                sheet.Gain = i;
                orders.Publish();
            }
        });
        game.Start();
        for (var seen = 0; seen < Last;)
        {
            var sheet = orders.Read();
            var number = sheet.Voices[0].Number;
            Assert.True(number >= seen, $"{number} came after {seen}");
            Assert.Equal((number, number), (sheet.Voices[^1].Number, (int)sheet.Gain));
            seen = number;
        }
        game.Join();
    }
}
