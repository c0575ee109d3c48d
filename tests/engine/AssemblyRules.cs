// One engine runs at a time, so tests never run side by side in one process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
