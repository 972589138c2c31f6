/*
 * Checks the life of battle actions: taken from a pool by kind, handed to a fighter's listeners,
 * marked as successful, released and used again. The pool is static, so tests that depend on which
 * object comes back clear it first.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using static Vyr.Battle.Actors.AgentActionFactory;

namespace Vyr.Tests;

public sealed class ActionTests : BattleWorld
{
    [Fact]
    [Logs("no AgentAction to create")]
    public void EveryKindWithAClassIsMadeAndComesBackInOrder()
    {
        AgentActionFactory.Clear();
        var kinds = Enum.GetValues<E_Type>().SkipLast(1).ToList();
        // Runs only when the assertion below enumerates it. The actions it creates are never
        // returned, so the pool is still empty for the next step.
        var nameless = kinds.Where(kind => Create(kind) is not { } action || action.Type != kind || !action.IsActive());
        Assert.Equal([E_Type.Sprint, E_Type.Goto, E_Type.Attack, E_Type.Knockdown, E_Type.WeaponChange], nameless);

        var (first, second) = (Create<AgentActionMove>(), Create<AgentActionMove>());
        Return(first);
        Return(second);
        // The one returned first comes out first, so the pool is a queue and not a stack.
        Assert.Same(first, Create<AgentActionMove>());
        Assert.Equal("Move E_UNUSED", second.ToString());
    }

    [Fact]
    public void APooledActionKeepsNothingOfItsLastUse()
    {
        AgentActionFactory.Clear();
        var classes = typeof(AgentAction).Assembly.GetTypes().Where(type => type.IsSealed && type.IsSubclassOf(typeof(AgentAction)));
        foreach (var type in classes)
        {
            // Made past the pool, as the model of an untouched action. The used one gets a
            // different value in its public fields and must equal this one after its return.
            var fresh = (AgentAction)Activator.CreateInstance(type)!;
            var used = Create(fresh.Type)!;
            foreach (var field in type.GetFields())
                field.SetValue(used, AnyValueOf(field.FieldType));
            Return(used);
            Assert.Same(used, Create(fresh.Type));
            Assert.All(type.GetFields(), field => Assert.True(Equals(field.GetValue(fresh), field.GetValue(used)), $"{type}.{field.Name}"));
        }

        // Gives a value that differs from the type's default. Strings and abstract types need
        // their own cases because no uninitialized object can be made of them; an abstract type is
        // replaced by a subclass.
        static object AnyValueOf(Type type) => type switch
        {
            _ when type == typeof(Vector3) => Vector3.One,
            _ when type == typeof(string) => "stale",
            { IsEnum: true } => Enum.ToObject(type, 1),
            { IsPrimitive: true } => Convert.ChangeType(1, type, CultureInfo.InvariantCulture),
            { IsAbstract: true } => AnyValueOf(type.Assembly.GetTypes().First(sub => sub.IsSubclassOf(type))),
            _ => RuntimeHelpers.GetUninitializedObject(type),
        };
    }

    [Fact]
    [Logs("a broken listener")]
    public void OneActionIsReleasedPerFrame()
    {
        var fighter = new ServerCharacter();
        var (move, aim) = (Create<AgentActionMove>(), Create<AgentActionAim>());
        var seen = new List<string>();
        // Registered first, so that the second listener is reached only if the exception doesn't
        // stop the round.
        fighter.ActionHandler.Add(_ => throw new InvalidOperationException("a broken listener"));
        fighter.ActionHandler.Add(action => seen.Add($"{action} {fighter.IsMoving} {fighter.IsAiming}"));
        fighter.ActionAdd(move);
        fighter.ActionAdd(aim);
        // The fighter's flags are already set when the listeners are called, while the action is
        // still active; it becomes successful only afterwards.
        Assert.Equal(["Move E_ACTIVE True False", "Aim E_ACTIVE True True"], seen);
        Assert.True(move.IsSuccess() && aim.IsSuccess());

        fighter.PostUpdate();
        Assert.True(move.IsUnused() && aim.IsSuccess());
        fighter.PostUpdate();
        Assert.True(aim.IsUnused());
    }

    /// <summary>The driver inside a mecha has no agent that would release anything.</summary>
    [Fact]
    public void AnObjectWithoutAnAgentReleasesItsOwnActions()
    {
        using var world = new World();
        var fighter = new ServerCharacter();
        var moves = Enumerable.Range(0, 3).Select(_ => Create<AgentActionMove>()).ToList();
        fighter.ActionAdd(moves[0]);
        fighter.ActionAdd(moves[1]);
        Assert.True(moves[0].IsSuccess());
        World.Run(1);
        // Adding an action in a later frame releases those of earlier frames. The second one,
        // added in the same frame as the first, released nothing, and the third is still in use.
        fighter.ActionAdd(moves[2]);
        Assert.Equal([true, true, false], moves.Select(move => move.IsUnused()));
    }
}
