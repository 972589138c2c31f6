namespace Engine;

// Parameters by name or hash. An unknown parameter reads as 0, and setting it does nothing.
public sealed partial class Animator
{
    public IReadOnlyList<AnimatorParameter> Parameters => controller?.Parameters ?? [];

    public float GetFloat(int id) => Get(id);
    public int GetInt(int id) => (int)Get(id);
    public bool GetBool(int id) => Get(id) != 0;
    public float GetFloat(string name) => Get(Hash(name));
    public int GetInt(string name) => (int)Get(Hash(name));
    public bool GetBool(string name) => Get(Hash(name)) != 0;

    public void SetFloat(int id, float value) => Set(id, value);
    public void SetInt(int id, int value) => Set(id, value);
    public void SetBool(int id, bool value) => Set(id, value ? 1 : 0);
    public void SetTrigger(int id) => Set(id, 1);
    public void ResetTrigger(int id) => Set(id, 0);
    public void SetFloat(string name, float value) => Set(Hash(name), value);
    public void SetInt(string name, int value) => Set(Hash(name), value);
    public void SetBool(string name, bool value) => Set(Hash(name), value ? 1 : 0);
    public void SetTrigger(string name) => Set(Hash(name), 1);
    public void ResetTrigger(string name) => Set(Hash(name), 0);

    private float Get(int id) => controller?.Graph.Parameter(id) is >= 0 and var index ? values[index] : 0;

    private void Set(int id, float value)
    {
        if (controller?.Graph.Parameter(id) is >= 0 and var index)
            values[index] = value;
    }

    internal float Value(int index) => values[index];
    internal void Clear(int index) => values[index] = 0;

    /// <summary>A trigger is consumed at the end of the frame in which it fired a transition, so that every layer sees it.</summary>
    internal void ConsumeTrigger(int index)
    {
        if (controller!.Parameters[index].Kind == ParameterKind.Trigger)
            consumedTriggers.Add(index);
    }
}
