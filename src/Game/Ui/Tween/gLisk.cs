/*
 * Carries one tween from launch to removal. Launch records the kind in the table, creates the
 * tween, adds it to gLiskRoot and begins the first run, at once or after the delay. From then on
 * the root drives it: FramePass or PhysicsPass advances the percentage, which the apply delegate
 * turns into a value, while LatePass ends delays and keeps the object facing its look target. A
 * finished run either disposes the tween or leads to the next run. Callbacks can stop the tween
 * midway, so isDisposed is checked again after steps that may send one.
 */
namespace Vyr.Ui;

/// <summary>
/// One tween of a position, scale, rotation, colour, sound or plain value, or just a timer. A table of arguments describes it,
/// <see cref="gLiskRoot"/> steps it, and its callbacks are messages sent by name.
/// </summary>
public sealed partial class gLisk
{
    /// <summary>Applies the value for a normalised time.</summary>
    private delegate void ApplyTween(float percentage);

    private readonly gLiskDictionary tweenArguments;
    private readonly Callback? onStart, onUpdate, onComplete;
    private readonly EasingFunction ease;
    private readonly Space space;
    private readonly bool isLocal, useRealTime;

    /// <summary>An object with a body is stepped with the physics and moved through it.</summary>
    private readonly RigidBody? body;

    private ApplyTween? apply;
    private Action? sendUpdate, stab;
    private float runningTime, wait;
    private double delayStarted;
    /// <summary>
    /// loop is false during the first run and true in later ones, whatever loopType says.
    /// </summary>
    private bool mEnabled = true, isWaiting, isDisposed, loop, reverse;

    private gLisk(SceneObject target, gLiskDictionary args)
    {
        gameObject = target;
        tweenArguments = args;
        type = (string)args["type"]!;
        method = (string?)args["method"] ?? "";
        name = (string?)args["name"];
        time = args.Get(gLiskX.time, Defaults.time);
        delay = args.Get("delay", Defaults.delay);
        loopType = args.Choice("looptype", Defaults.loopType, "loopType");
        easeType = args.Choice(gLiskX.easeType, Defaults.easeType, "easeType");
        space = args.Choice("space", Defaults.space, "space");
        isLocal = args.Get("islocal", false);
        useRealTime = args.Get(gLiskX.ignoreTimescale, false);
        ease = GetEasingFunction(easeType);
        // Looked up once, so a body added later does not move the tween to the physics pass.
        body = target.Get<RigidBody>();
        onStart = Callback.Read(args, gLiskX.onStart);
        onUpdate = Callback.Read(args, gLiskX.onUpdate);
        onComplete = Callback.Read(args, gLiskX.onComplete);
    }

    /// <summary>The animated object; null once the root has removed the tween.</summary>
    public SceneObject? gameObject { get; internal set; }

    public string id => (string)tweenArguments["id"]!;
    public string type { get; }
    public string method { get; }
    public string? name { get; }
    public EaseType easeType { get; }
    public LoopType loopType { get; }

    /// <summary>The duration of one run, in seconds.</summary>
    public float time { get; private set; }

    /// <summary>Seconds before each run. Always game time, even for a tween that ignores the time scale.</summary>
    public float delay { get; }

    /// <summary>Normalised time, 0 to 1; a reversed run counts down.</summary>
    public float percentage { get; private set; }
    public bool isRunning { get; private set; }
    public bool isPaused { get; private set; }

    /// <summary>The root steps only enabled tweens.</summary>
    public bool enabled
    {
        get => mEnabled;
        set
        {
            mEnabled = value;
            // Disabling through this setter does not halt a delay, whose clock runs on; only
            // Suspend stores the remainder.
            if (value)
                OnResumed();
        }
    }

    private static void Launch(SceneObject target, gLiskDictionary args, string type, string method = "")
    {
        args["type"] = type;
        if (method != "")
            args["method"] = method;
        if (!args.Contains("id"))
            args["id"] = GenerateID();
        var tween = new gLisk(target, args);
        // The tween must be listed before it begins, since a run without delay may already dispose
        // it. If starting throws, Dispose takes it out again and the caller gets the exception.
        gLiskRoot.AddgLisk(target, tween);
        try
        {
            tween.BeginRun();
        }
        catch
        {
            tween.Dispose();
            throw;
        }
    }

    /// <summary>A tween without delay starts inside the call.</summary>
    private void BeginRun()
    {
        if (delay > 0)
            Wait(delay);
        else
            TweenStart();
    }

    private void Wait(float seconds)
    {
        isWaiting = true;
        wait = seconds;
        delayStarted = Clock.PreciseGameTime;
    }

    private void TweenStart()
    {
        // Sent before the targets are made, so the receiver can still place the object. It may
        // also stop the tween or destroy the object, hence the check.
        onStart?.Send(this);
        if (isDisposed || !gameObject.IsAlive())
            return;
        // Later runs reuse apply, so a loop repeats the same change and looks for no conflicts.
        if (!loop)
        {
            ConflictCheck();
            if (isDisposed)
                return;
            apply = GenerateTargets();
            if (isDisposed)
                return;
            sendUpdate ??= () => onUpdate?.Send(this);
        }
        stab?.Invoke();
        isRunning = true;
    }

    /// <summary>
    /// An object runs one tween of a kind at a time: the new one replaces the old one, unless their arguments are equal.
    /// A value tween never conflicts, and ends the search.
    /// </summary>
    private void ConflictCheck()
    {
        // GetgLisks returns a new list, so Dispose cannot disturb this loop.
        foreach (var other in gLiskRoot.GetgLisks(gameObject!))
        {
            if (other == this)
                continue;
            if (other.type == "value")
                return;
            // Tweens still in their delay are passed over. The first running one of the same type
            // decides: a new "move to" replaces a running "move to", or is dropped itself if the
            // arguments match, while a new "move by" lets both run.
            if (!other.isRunning || other.type != type)
                continue;
            if (other.method == method)
                (HasSameArguments(other.tweenArguments) ? this : other).Dispose();
            return;
        }
    }

    /// <summary>
    /// The ids need not match. Arrays are compared by reference, so equal paths in separate arrays
    /// count as different.
    /// </summary>
    private bool HasSameArguments(gLiskDictionary other) =>
        other.Count == tweenArguments.Count
        && tweenArguments.All(pair => pair.Key == "id" || other.Contains(pair.Key) && Equals(other[pair.Key], pair.Value));

    internal void FramePass()
    {
        if (body == null)
            Advance();
    }

    internal void PhysicsPass()
    {
        if (body != null)
            Advance();
    }

    internal void LatePass()
    {
        // The small tolerance keeps rounding from costing another frame.
        if (isWaiting && Clock.PreciseGameTime - delayStarted >= wait - 1e-5)
        {
            isWaiting = false;
            TweenStart();
        }
        else if (isRunning && LookPoint is { } point)
        {
            TurnTowards(gameObject!, point, tweenArguments);
        }
    }

    private void Advance()
    {
        if (!isRunning)
            return;
        if (reverse ? percentage > 0 : percentage < 1)
            TweenUpdate();
        else
            TweenComplete();
    }

    /// <summary>
    /// Applies the percentage of the previous pass, then advances it. With a time of 1 and frames
    /// of 0.3 seconds, passes apply 0, 0.3, 0.6 and 0.9; percentage is then 1.2, and the next pass
    /// completes the run.
    /// </summary>
    private void TweenUpdate()
    {
        apply?.Invoke(percentage);
        sendUpdate!();
        runningTime += !useRealTime ? Clock.FrameTime : Clock.InStep ? Clock.StepLength : Clock.RealFrameTime;
        // A time of 0 counts as finished after one update, which also avoids dividing by zero.
        var part = time > 0 ? runningTime / time : 1;
        percentage = reverse ? 1 - part : part;
    }

    private void TweenComplete()
    {
        isRunning = false;
        // Snaps an overshoot such as 1.2 to 1, or -0.2 to 0 in a reversed run, so the end value is
        // exact.
        percentage = percentage > 0.5f ? 1 : 0;
        apply?.Invoke(percentage);
        if (type == "value")
            sendUpdate!();
        if (isDisposed)
            return;
        // During a pass the root defers removal, so gameObject is still set when onComplete is
        // sent after Dispose. A looping tween sends it after each run.
        if (loopType == LoopType.none)
            Dispose();
        else
            TweenLoop();
        onComplete?.Send(this);
    }

    private void TweenLoop()
    {
        runningTime = 0;
        loop = true;
        // Ping-pong keeps the end just reached and counts back from it: 1, 0.7, 0.4, 0.1. A plain
        // loop jumps to the start at once, even before the next delay.
        if (loopType == LoopType.pingPong)
        {
            reverse = !reverse;
        }
        else
        {
            percentage = 0;
            apply?.Invoke(0);
        }
        BeginRun();
    }

    private void Suspend()
    {
        if (isPaused)
            return;
        // A delay of 2 seconds paused after 0.5 leaves 1.5, which OnResumed starts afresh. The
        // early return above keeps a second call from subtracting again.
        if (isWaiting)
            wait -= (float)(Clock.PreciseGameTime - delayStarted);
        isPaused = true;
        mEnabled = false;
    }

    private void OnResumed()
    {
        if (isPaused && isWaiting)
            Wait(wait);
        isPaused = false;
    }

    internal void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        isRunning = false;
        isWaiting = false;
        gLiskRoot.RemovegLisk(gameObject!, this);
    }

    private void Fail(string error)
    {
        EngineLog.Error("gLisk Error: " + error);
        Dispose();
    }

    /// <summary>A callback named in the arguments. With a script function, its message also carries that function's name.</summary>
    private sealed class Callback
    {
        private readonly object method;
        private readonly object? argument;
        private readonly SceneObject? target;
        private readonly Dictionary<string, object?>? scripted;

        private Callback(gLiskDictionary args, string key)
        {
            method = args[key]!;
            target = (SceneObject?)args[key + "target"];
            argument = args[key + "params"];
            if (args.Contains("luaFun"))
                scripted = new() { ["luaFun"] = args["luaFun"] };
        }

        public static Callback? Read(gLiskDictionary args, string key) =>
            args.Contains(key) && !args.Contains("ischild") ? new(args, key) : null;

        public void Send(gLisk tween) => Send(tween, argument);

        public void Send<T>(gLisk tween, T value)
        {
            // A name of the wrong type is noticed only when the message is due, and then ends the
            // tween.
            if (method is not string name)
            {
                tween.Fail("Callback method references must be passed as a String!");
                return;
            }
            var receiver = target ?? tween.gameObject;
            if (!receiver.IsAlive())
                return;
            if (scripted == null)
            {
                receiver.Send(name, value);
                return;
            }
            // One dictionary serves all sends, so a receiver that keeps it will see 'params'
            // change.
            scripted["params"] = value;
            receiver.Send(name, scripted);
        }
    }
}
