namespace Town;

/// <summary>
/// Everything outside the game: sign-in, store, adverts, sharing, reports. Answers come later, by their names, to the receiver that
/// "setCallBack" hands over. Who has a real service writes another one of these and names it in <see cref="PlatformManager"/>.
/// </summary>
public interface IPlatform
{
    void Call(string name, object?[] args);

    /// <summary>For the few things that must be known at once; null for what it doesn't know.</summary>
    object? Ask(string name, object?[] args);
}
