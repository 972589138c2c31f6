using System.Collections;
using System.Collections.Concurrent;
using Vyr.Battle.Flow;

namespace Vyr.Desktop;

/// <summary>
/// Plays a <see cref="Playthrough"/> frame by frame. It needs no window and counts in the host's time, so the program and the tests run
/// the same steps: <code>while (runner.Advance()) Host.Frame(1 / 60.0);</code>
/// </summary>
internal sealed partial class PlaythroughRunner : IDisposable
{
    private readonly ConcurrentQueue<string> errors = [];
    private readonly List<string> allowedErrors = [];
    private readonly IEnumerator frames;
    private readonly ScriptedHands hands;
    private double timeoutSeconds = 60;

    /// <param name="hands">Given when keys stay held from one playthrough to the next.</param>
    public PlaythroughRunner(Playthrough playthrough, ScriptedHands? hands = null)
    {
        this.hands = hands ?? new();
        frames = Play(playthrough.Steps).GetEnumerator();
        // Lines that the start logs before the first step count too, so what is allowed is known from the beginning.
        foreach (var step in playthrough.Steps)
            if (step.Verb == "allow")
                allowedErrors.Add(step.Words is [_, var text] ? text.Trim('"') : "");
        EngineLog.Written += Listen;
    }

    /// <summary>Saves the next frame under a file name. Without it pictures are skipped.</summary>
    public Action<string>? SavePicture { get; set; }

    /// <summary>The script would like time to pass as fast as the machine allows.</summary>
    public bool IsFast { get; private set; }

    /// <summary>The script would like every so many frames to be drawn; 0 for pictures only, null when it doesn't say.</summary>
    public int? DrawInterval { get; private set; }

    /// <summary>The game's own lobby server, if it has one; the step "battle" needs it.</summary>
    public Servers.LobbyServer? Lobby { get; set; }

    public Step? Current { get; private set; }

    /// <summary>Feeds the input of the next frame. False when all steps are done.</summary>
    /// <exception cref="PlaythroughException">A step timed out, or the game logged an error.</exception>
    public bool Advance()
    {
        while (errors.TryDequeue(out var error))
            if (!allowedErrors.Exists(error.Contains))
                throw Failure($"the game logged an error: {error}");
        var goesOn = frames.MoveNext();
        hands.Feed();
        return goesOn;
    }

    public void Dispose() => EngineLog.Written -= Listen;

    private void Listen(LogKind kind, string text)
    {
        if (kind == LogKind.Error)
            errors.Enqueue(text);
    }

    private PlaythroughException Failure(string reason) => new($"{Current?.ToString() ?? "Before the first step"}: {reason}");

    /// <summary>Yields once for each frame that has to pass.</summary>
    private IEnumerable<object?> Play(List<Step> steps)
    {
        foreach (var step in steps)
        {
            Current = step;
            foreach (var frame in Understand(step)(this))
                yield return frame;
        }
    }

    /// <summary>The condition is asked once a frame, and a body that runs meanwhile is broken off as soon as it holds.</summary>
    private IEnumerable<object?> Until(Func<bool> isReached, List<Step>? body = null)
    {
        var step = Current;
        var deadline = Clock.PreciseRealTime + timeoutSeconds;
        using var meanwhile = Forever(body ?? []).GetEnumerator();
        while (!isReached())
        {
            if (Clock.PreciseRealTime > deadline)
            {
                Current = step;
                throw Failure($"not within {timeoutSeconds} s. These could be clicked:\n{Sight.Describe()}");
            }
            meanwhile.MoveNext();
            yield return null;
        }
    }

    private IEnumerable<object?> Forever(List<Step> body)
    {
        while (true)
        {
            foreach (var frame in Play(body))
                yield return frame;
            yield return null;
        }
    }

    private static IEnumerable<object?> Wait(double seconds)
    {
        var end = Clock.PreciseRealTime + seconds;
        do
            yield return null;
        while (Clock.PreciseRealTime < end - 1e-6);
    }

    private IEnumerable<object?> Hold(Key[] keys, double seconds)
    {
        try
        {
            foreach (var key in keys)
                hands.Set(key, true);
            foreach (var frame in Wait(seconds))
                yield return frame;
        }
        finally
        {
            foreach (var key in keys)
                hands.Set(key, false);
        }
        yield return null;
    }

    /// <summary>Waits until the target is uncovered and has stopped moving: windows pop up with an overshoot.</summary>
    private IEnumerable<object?> PointAt(string target)
    {
        const int RestFrames = 6;
        Vector2? last = null;
        var rested = 0;
        bool IsAtRest()
        {
            var before = last;
            last = Sight.ClickPoint(target);
            rested = last is { } now && before is { } then && Vector2.Distance(now, then) < 1 ? rested + 1 : 0;
            return rested >= RestFrames;
        }
        foreach (var frame in Until(IsAtRest))
            yield return frame;
        hands.MoveMouse(last!.Value);
        yield return null;
    }

    /// <summary>In a fight the pointer is freed first, as a player would.</summary>
    private IEnumerable<object?> Click(string target)
    {
        foreach (var frame in PointAt(target))
            yield return frame;
        var isLocked = Input.PointerLocked;
        try
        {
            if (isLocked)
                hands.Set(Key.LeftControl, true);
            yield return null;
            foreach (var frame in Hold([Key.MouseLeft], 0))
                yield return frame;
        }
        finally
        {
            if (isLocked)
                hands.Set(Key.LeftControl, false);
        }
    }

    private static IEnumerable<object?> Type(string text)
    {
        InputFeed.Type(text);
        yield return null;
    }

    private IEnumerable<object?> Picture(string file)
    {
        SavePicture?.Invoke(file);
        yield return null;
    }

    /// <summary>Straight towards a point of the ground, with the keys that a player would hold. It does not avoid walls.</summary>
    private IEnumerable<object?> Walk(Vector3 goal)
    {
        const float NearEnoughMetres = 0.5f, Diagonal = 0.38f;
        bool Steer()
        {
            if (BattleDataMgr.GetBattleHero() is not { IsDead: false, agent: { IsDestroyed: false } hero })
                return true;
            var way = Utils.NewY(goal - hero.Position, 0);
            var onScreen = Mathx.Normalize(BattleView.ToStick(way));
            if (hands.HoldsController)
                ScriptedHands.Tilt(Pad.LeftStick, onScreen);
            else
                SetWalkKeys(onScreen.Y > Diagonal, onScreen.X < -Diagonal, onScreen.Y < -Diagonal, onScreen.X > Diagonal);
            return way.Length() < NearEnoughMetres;
        }
        try
        {
            foreach (var frame in Until(Steer))
                yield return frame;
        }
        finally
        {
            if (hands.HoldsController)
                ScriptedHands.Tilt(Pad.LeftStick, Vector2.Zero);
            SetWalkKeys(false, false, false, false);
        }
    }

    private void SetWalkKeys(bool up, bool left, bool down, bool right)
    {
        hands.Set(Key.W, up);
        hands.Set(Key.A, left);
        hands.Set(Key.S, down);
        hands.Set(Key.D, right);
    }
}
