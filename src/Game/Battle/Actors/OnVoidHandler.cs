namespace Vyr.Battle.Actors;

/// <summary>The event type of fighters, agents and input devices. A listener that throws is logged, and the others still run.</summary>
public sealed class OnVoidHandler : Signal;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T> : Signal<T>;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T1, T2> : Signal<T1, T2>;

/// <inheritdoc cref="OnVoidHandler"/>
public sealed class OnVoidHandler<T1, T2, T3> : Signal<T1, T2, T3>;
