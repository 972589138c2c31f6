using Engine.Tests.Rendering;

namespace Engine.Tests.Devices;

public sealed class SoundOutputTests : World, IClassFixture<HiddenWindow>
{
    /// <summary>Otherwise the library uses memory that it has freed, which ends the program within a second.</summary>
    [PictureFact]
    public void TheWindowLivesOnWhileSoundComesAndGoes()
    {
        var restarts = Task.Run(static () =>
        {
            for (var i = 0; i < 500; i++)
            {
                SoundOutput.Start(hasServer: false);
                SoundOutput.End();
            }
        });

        while (!restarts.IsCompleted)
            Frames();

        Assert.True(restarts.IsCompletedSuccessfully);
        Assert.Empty(Errors);
    }
}
