namespace Town.Bench;

/// <summary>A frame of the home map from as far away as one gets, compared with its bare ground.</summary>
public sealed class EveningMap() : Soak("evening map", "ms", 3);

/// <summary>The same frame with everything that moves in the air, compared with one without:
/// that one is only copied from the kept picture.</summary>
public sealed class EveningAir() : Soak("evening air", "ms", 1.75);

/// <summary>A frame while gusts bend the trees, compared with one in a calm.</summary>
public sealed class EveningWind() : Soak("evening wind", "ms", 1.25);

/// <summary>A frame of a pan in which somebody talks, in a lit circle, compared with one of the same pan without.</summary>
public sealed class EveningTalk() : Soak("evening talk", "ms", 3);

/// <summary>A frame while a story is told: the slowest of a line in a lit circle, slides and a page of the log,
/// compared with a plain one of the map.</summary>
public sealed class EveningStory() : Soak("evening story", "ms", 3);

/// <summary>The work of going home from another map, compared with the most that it may take.</summary>
public sealed class EveningTrip() : Soak("evening trip", "ms", 1);

/// <summary>The longest frame while the heaviest window opens, the bag, compared with a plain one of the map.</summary>
public sealed class EveningWindow() : Soak("evening window", "ms", 2.5);
