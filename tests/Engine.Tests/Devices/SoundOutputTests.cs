using Engine.Tests.Rendering;

namespace Engine.Tests.Devices;

public sealed class SoundOutputTests : World, IClassFixture<HiddenWindow>
{
    /// <summary>Or the library uses memory that it has freed. That ends the whole program, in most runs of this test.</summary>
    [PictureFact]
    public void TheWindowLivesOnWhileSoundComesAndGoes()
    {
        var restarts = Task.Run(static () =>
        {
            for (var i = 0; i < 1000; i++)
            {
                SoundOutput.Start();
                SoundOutput.End();
            }
        });

        while (!restarts.IsCompleted)
            Frames();

        Assert.True(restarts.IsCompletedSuccessfully);
        Assert.Empty(Errors);
    }
}
