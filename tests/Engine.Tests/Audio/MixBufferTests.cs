namespace Engine.Tests;

public sealed class MixBufferTests
{
    [Fact]
    public void TheMixerSeesWholeSnapshotsAndNeverAnOlderOne()
    {
        const int Last = 200_000;
        var orders = new MixBuffer();
        var game = new Thread(() =>
        {
            for (var i = 1; i <= Last; i++)
            {
                var snapshot = orders.Begin();
                snapshot.Voices[0].Number = snapshot.Voices[^1].Number = i;
                snapshot.Gain = i;
                orders.Publish();
            }
        });
        game.Start();
        for (var seen = 0; seen < Last;)
        {
            var snapshot = orders.Read();
            var number = snapshot.Voices[0].Number;
            Assert.True(number >= seen, $"{number} came after {seen}");
            Assert.Equal((number, number), (snapshot.Voices[^1].Number, (int)snapshot.Gain));
            seen = number;
        }
        game.Join();
    }
}
