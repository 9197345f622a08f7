namespace Town.Tests;

/// <summary>Base of tests with a full letterbox, and neighbours who do what the test says.</summary>
public abstract class PostTest() : MenuTest("post")
{
    /// <summary>Waits until the window of this class is open and filled, then returns it.</summary>
    protected T Opened<T>(Action? open = null) where T : LayoutBase
    {
        open?.Invoke();
        T? window = null;
        Until(() => (window = Find<T>()) is not null);
        Step(10);
        return window!;
    }

    protected static T? Find<T>() where T : LayoutBase =>
        moduleView.GetLayout(Enum.Parse<LayoutType>(typeof(T).Name)) is T { isShow: true } window ? window : null;

    protected static void Tap(Node node) => EventListener.Get(node).onClick!(node);

    protected void Let(Action act)
    {
        act();
        Step(5);
    }
}
