namespace Town;

/// <summary>
/// Everything outside the game: sign-in, store, adverts, sharing, reports. Answers come later, by their names, to the receiver that
/// "setCallBack" hands over. To use a real service, implement this interface and name it in <see cref="PlatformManager"/>.
/// </summary>
public interface IPlatform
{
    void Call(string name, object?[] args);

    /// <summary>Asks for one of the few things that must be known at once. Null for what the platform doesn't know.</summary>
    object? Ask(string name, object?[] args);
}
