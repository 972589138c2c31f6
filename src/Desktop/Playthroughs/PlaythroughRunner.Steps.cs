using System.Globalization;
using Vyr.Battle.Flow;
using Vyr.Tutorial;
using Frames = System.Collections.Generic.IEnumerable<object?>;

namespace Vyr.Desktop;

// The steps' grammar. A step is understood without being played, so that a misspelt one fails before the game starts.
internal sealed partial class PlaythroughRunner
{
    /// <summary>Positions in scripts are those of a picture of this height, from its upper left corner.</summary>
    private const float PictureHeight = 750;

    /// <exception cref="FormatException">The step is misspelt.</exception>
    public static void Check(Step step)
    {
        try
        {
            Understand(step);
        }
        catch (FormatException error)
        {
            throw new FormatException($"{step}: {error.Message}");
        }
    }

    private static Func<PlaythroughRunner, Frames> Understand(Step step) => (step.Verb, step.Words) switch
    {
        ("wait", [var word]) when char.IsDigit(word[0]) => With(Number(word), (_, seconds) => Wait(seconds)),
        ("wait", var words) => With(Condition(words), (runner, holds) => runner.Until(holds)),
        ("until", var words) => With(Condition(words), (runner, holds) => runner.Until(holds, step.Body)),
        ("if", var words) => With(Condition(words), (runner, holds) => holds() ? runner.Play(step.Body) : []),
        ("repeat", [var times]) => With((int)Number(times), (runner, count) => Enumerable.Repeat(step.Body, count).SelectMany(runner.Play)),

        ("click", [var target]) => runner => runner.Click(target),
        ("try", ["click", var target]) => runner => runner.Click(target).TakeWhile(_ => Sight.ClickPoint(target) != null),
        ("mouse", [var target]) => runner => runner.PointAt(target),
        ("mouse", [var x, var y]) => AtOnce(Point(x, y), (runner, point) => runner.hands.MoveMouse(ToPixels(point))),
        ("wheel", [var notches]) => AtOnce(Number(notches), (_, amount) => InputFeed.Wheel(amount)),
        ("type", [var text]) => _ => Type(text.Trim('"')),
        ("press", [var keys]) => With(Keys(keys), (runner, all) => runner.Hold(all(runner), 0)),
        ("hold", [var keys, var time]) =>
            With((Keys: Keys(keys), Seconds: Number(time)), (runner, hold) => runner.Hold(hold.Keys(runner), hold.Seconds)),
        ("hold", [var keys]) => AtOnce(Keys(keys), (runner, all) => Array.ForEach(all(runner), key => runner.hands.Set(key, true))),
        ("release", [var keys]) => AtOnce(Keys(keys), (runner, all) => Array.ForEach(all(runner), key => runner.hands.Set(key, false))),
        ("stick", [var side, var x, var y]) =>
            AtOnce((Stick: Side(side, Pad.LeftStick, Pad.RightStick), To: Point(x, y)), (_, it) => ScriptedHands.Tilt(it.Stick, it.To)),
        ("trigger", [var side, var amount]) =>
            AtOnce((Axis: Side(side, Pad.LeftTrigger, Pad.RightTrigger), By: Number(amount)), (_, it) => ScriptedHands.Pull(it.Axis, it.By)),
        ("controller", [var state]) => AtOnce(IsOn(state), (runner, isOn) => runner.hands.HoldsController = isOn),
        ("focus", [var state]) => AtOnce(IsOn(state), (_, hasFocus) => Host.SetFocused(hasFocus)),

        ("aim", ["enemy"]) => AtOnce(runner => runner.hands.Follows = () => Sight.NearestEnemy()?.Position + BattleView.GunHeight),
        ("aim", [var x, var z]) => AtOnce(Ground(x, z), (runner, point) => runner.hands.Follows = () => point + BattleView.GunHeight),
        ("aim", ["floor", var x, var z]) => AtOnce(Ground(x, z), (runner, point) => runner.hands.Follows = () => point),
        ("walk", [var x, var z]) => With(Ground(x, z), (runner, goal) => runner.Walk(goal)),

        ("battle", { Length: >= 1 and <= 4 } ids) =>
            AtOnce(new StagedBattle(Id(ids, 0), Id(ids, 1), Id(ids, 2), Id(ids, 3)), (runner, battle) => battle.Start(runner.Lobby)),
        ("tutorial", [var index]) => AtOnce((int)Number(index), (_, number) => NewbieUnitTest.Load(number)),

        ("picture", [var file]) => runner => runner.Picture(file.Trim('"')),
        ("list", []) =>
            AtOnce(_ => EngineLog.Info($"{step}\n{Sight.Describe()}\n  hero at {BattleDataMgr.GetBattleHero()?.agent?.Position}")),
        ("timeout", [var time]) => AtOnce(Number(time), (runner, seconds) => runner.timeoutSeconds = seconds),
        ("fast", [var state]) => AtOnce(IsOn(state), (runner, isFast) => runner.IsFast = isFast),
        ("draw", ["every", var frames]) => AtOnce((int)Number(frames), (runner, interval) => runner.DrawInterval = interval),
        ("draw", ["pictures"]) => AtOnce(runner => runner.DrawInterval = 0),
        ("allow", ["errors"] or ["errors", _]) => _ => [],
        _ => throw new FormatException("there is no such step"),
    };

    /// <summary>The value is read now, and used when the step is played.</summary>
    private static Func<PlaythroughRunner, Frames> With<T>(T value, Func<PlaythroughRunner, T, Frames> play) =>
        runner => play(runner, value);

    /// <summary>A step that takes no time.</summary>
    private static Func<PlaythroughRunner, Frames> AtOnce(Action<PlaythroughRunner> act) => runner =>
    {
        act(runner);
        return [];
    };

    private static Func<PlaythroughRunner, Frames> AtOnce<T>(T value, Action<PlaythroughRunner, T> act) =>
        AtOnce(runner => act(runner, value));

    private static Func<bool> Condition(string[] words) => words switch
    {
        [var target] => () => Sight.Shows(target),
        ["no", var target] => () => !Sight.Shows(target),
        _ => throw new FormatException("a condition is a target, or \"no\" and a target"),
    };

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
    private static int Id(string[] words, int index) => index < words.Length ? int.Parse(words[index], CultureInfo.InvariantCulture) : 0;
    private static Vector2 Point(string x, string y) => new(Number(x), Number(y));
    private static Vector3 Ground(string x, string z) => Utils.toVec3(Point(x, z));
    private static Vector2 ToPixels(Vector2 point) => new Vector2(point.X, PictureHeight - point.Y) * (Screen.Height / PictureHeight);

    private static bool IsOn(string word) => word switch
    {
        "on" => true,
        "off" => false,
        _ => throw new FormatException("say on or off"),
    };

    /// <summary>Which key a command is depends on the device at the time of the step.</summary>
    private static Func<PlaythroughRunner, Key[]> Keys(string word)
    {
        var keys = Array.ConvertAll(word.Split('+', StringSplitOptions.RemoveEmptyEntries), ScriptedHands.ParseKeyOrCommand);
        return runner => Array.ConvertAll(keys, key => key(runner.hands));
    }

    private static int Side(string word, int left, int right) => word switch
    {
        "left" => left,
        "right" => right,
        _ => throw new FormatException("say left or right"),
    };
}
