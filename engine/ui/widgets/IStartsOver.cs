namespace Town.Engine;

/// <summary>A list that starts at its first row when it is filled again after its window or page was left.</summary>
public interface IStartsOver
{
    /// <summary>Whether it does so next time. Set this to false if it was only hidden for a moment.</summary>
    bool StartsOver { get; set; }
}
