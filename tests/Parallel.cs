// The client keeps its state in statics: one process plays one client at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
