using Xunit;

namespace HoaDang.Stages.Tests;

/// <summary>
/// For tests that measure memory or take the terminal's place: they run while no other does. All typefaces keep the words they
/// know for the whole program, and begin anew when others have filled them.
/// </summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
