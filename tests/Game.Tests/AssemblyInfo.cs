// The client's services are shared, as in a running game, so its tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
