using System.Runtime.InteropServices;

namespace Vyr.Desktop;

/// <summary>
/// Ctrl+C closes the game as its window does: settings are saved, and players on its servers are paid. A second one ends it at once.
/// </summary>
internal sealed class ClosingSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;
    private bool isClosing;

    public ClosingSignals() => registrations =
    [
        PosixSignalRegistration.Create(PosixSignal.SIGINT, Close),
        PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close),
        PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close),
    ];

    private void Close(PosixSignalContext signal)
    {
        signal.Cancel = !isClosing;
        isClosing = true;
        MainThread.Post(Host.Quit);
    }

    public void Dispose() => Array.ForEach(registrations, registration => registration.Dispose());
}
