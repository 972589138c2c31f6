namespace Vyr.Battle;

/// <summary>
/// How fighters, agents and input devices tell what happened. Owners raise it, so that a listener that fails is logged
/// and the others still hear.
/// </summary>
public sealed class OnVoidHandler : Signal;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T> : Signal<T>;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T1, T2> : Signal<T1, T2>;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T1, T2, T3> : Signal<T1, T2, T3>;
