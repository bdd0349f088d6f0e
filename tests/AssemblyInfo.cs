// The game's singletons and its clock belong to one test at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
