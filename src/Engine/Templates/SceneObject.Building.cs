using System.Collections;

namespace Engine;

// Building whole trees before any hook runs: template instances and clones.
public sealed partial class SceneObject
{
    internal bool IsBuilding { get; set; }
    internal bool AuthoredActive { get; set; } = true;

    /// <summary>While building: the components that the current file has already declared.</summary>
    internal HashSet<Component> DeclaredComponents => declaredComponents ??= [];
    private HashSet<Component>? declaredComponents;

    internal void ClearDeclaredComponents()
    {
        declaredComponents = null;
        foreach (var child in children)
            child.ClearDeclaredComponents();
    }

    /// <summary>Applies the authored active flags to a finished tree, which runs its creation hooks.</summary>
    internal void FinishBuilding()
    {
        EndBuilding();
        MarkActive(parent?.ActiveInTree ?? true);
        if (ActiveInTree)
            Lifecycle.Activate(this);
    }

    private void EndBuilding()
    {
        if (IsBuilding)
        {
            IsBuilding = false;
            activeSelf = AuthoredActive;
            declaredComponents = null;
        }
        foreach (var child in children)
            child.EndBuilding();
    }

    /// <summary>
    /// A deep copy of all authored values. References into the tree are remapped to the copy; others are kept. The name gets the suffix
    /// "(Clone)", and the creation hooks run before the call returns.
    /// </summary>
    public SceneObject Clone(SceneObject? parent = null)
    {
        Dictionary<EngineObject, EngineObject> copies = new(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(parent, copies);
        foreach (var (original, clone) in copies)
        {
            if (original is not Component)
                continue;
            foreach (var member in AuthoredMember.Of(original.GetType()).Values)
                member.Set(clone, CopyValue(member.Get(original), copies));
        }
        copy.Name += "(Clone)";
        copy.FinishBuilding();
        return copy;
    }

    private SceneObject CopyTree(SceneObject? parent, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = new SceneObject(Name, parent, active: false)
        {
            IsBuilding = true,
            AuthoredActive = activeSelf,
            Tag = Tag,
            layer = layer,
            localPosition = localPosition,
            localRotation = localRotation,
            localScale = localScale,
        };
        copies[this] = copy;
        foreach (var c in components)
        {
            if (!c.IsDying)
                copies[c] = copy.Attach((Component)Activator.CreateInstance(c.GetType())!, activate: false);
        }
        foreach (var child in children)
        {
            if (!child.IsDying)
                child.CopyTree(copy, copies);
        }
        return copy;
    }

    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case EngineObject reference:
                return copies.GetValueOrDefault(reference, reference);
            case IList list:
                var type = list.GetType();
                var copy = TemplateValue.MakeList(type, TemplateValue.ItemType(type), list.Count);
                for (var i = 0; i < list.Count; i++)
                    copy[i] = CopyValue(list[i], copies);
                return copy;
            case not null when value.GetType() is { IsClass: true } record && record.IsDefined(typeof(AuthoredAttribute), false):
                var clone = Activator.CreateInstance(record)!;
                foreach (var member in AuthoredMember.Of(record).Values)
                    member.Set(clone, CopyValue(member.Get(value), copies));
                return clone;
            default:
                return value;
        }
    }
}
