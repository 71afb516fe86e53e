using Xunit;

namespace HoaDang.Games.Tests;

/// <summary>For tests that read the log, which all clients in the process share.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
