using System.Reflection;

namespace Engine;

/// <summary>Cached reflection data of a component type: the hooks that it overrides, and its ranks.</summary>
internal sealed class ComponentType
{
    private static readonly Dictionary<Type, ComponentType> Known = [];

    public readonly int StepRank, FrameRank, AfterFrameRank;
    public readonly bool HasStep, HasFrame, HasAfterFrame, HasApplicationHooks, HasVisibilityHooks, HasTriggerHooks;

    private ComponentType(Type type)
    {
        HasStep = Overrides(nameof(Component.EachStep));
        HasFrame = Overrides(nameof(Component.EachFrame));
        HasAfterFrame = Overrides(nameof(Component.AfterFrame));
        HasApplicationHooks = Overrides(nameof(Component.WhenPaused))
            || Overrides(nameof(Component.WhenFocused)) || Overrides(nameof(Component.WhenQuitting));
        HasVisibilityHooks = Overrides(nameof(Component.WhenSeen)) || Overrides(nameof(Component.WhenUnseen));
        HasTriggerHooks = Overrides(nameof(Component.WhenTriggerEntered)) || Overrides(nameof(Component.WhenTriggerLeft));
        if (type.GetCustomAttribute<RankAttribute>(inherit: true) is { } rank)
        {
            StepRank = rank.Step;
            FrameRank = rank.Frame;
            AfterFrameRank = rank.AfterFrame;
        }

        bool Overrides(string hook)
        {
            const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
            foreach (var method in type.GetMember(hook, MemberTypes.Method, flags).Cast<MethodInfo>())
            {
                if (method.GetBaseDefinition().DeclaringType == typeof(Component) && method.DeclaringType != typeof(Component))
                    return true;
            }
            return false;
        }
    }

    public static ComponentType Of(Type type)
    {
        lock (Known)
        {
            if (!Known.TryGetValue(type, out var kind))
                Known[type] = kind = new(type);
            return kind;
        }
    }
}
