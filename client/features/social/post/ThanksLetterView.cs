namespace Town;

/// <summary>Letters of thanks in a stack.</summary>
public sealed class ThanksLetterView : ListeningComponent
{
    [Unbuilt] public void SetData() { }
}
