namespace Vyr.Servers;

/// <summary>Makes whoever tries one password after the other for an account wait between them.</summary>
internal sealed class GuessBrake
{
    private const int FreeGuesses = 5;
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    private readonly Dictionary<uint, (int Wrong, TimeSpan NextAt)> guessed = [];

    public bool Holds(uint account, TimeSpan now) => guessed.TryGetValue(account, out var guesses) && now < guesses.NextAt;

    public void Note(uint account, bool isRight, TimeSpan now)
    {
        if (isRight)
        {
            guessed.Remove(account);
            return;
        }
        var wrong = guessed.GetValueOrDefault(account).Wrong + 1;
        guessed[account] = (wrong, wrong < FreeGuesses ? now : now + Pause);
    }
}
