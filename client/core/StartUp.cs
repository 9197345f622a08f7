namespace Town;

/// <summary>The first object of the client: starts everything else, drives it frame by frame, and starts it anew.</summary>
public sealed class StartUp : Component
{
}
