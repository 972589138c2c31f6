// The client's services are shared, as in a running game, so its tests take turns. SideBySide spreads them over processes.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
