namespace Town;

/// <summary>What a building answers to a series of taps: sounds, music, effects, movements, a story. It goes when all of that is over.</summary>
public sealed class InteractiveManager : Component
{
    string _sceneEffName = "";

    /// <summary>The effect that this building laid over the whole map; empty when there is none.</summary>
    public string sceneEffName => _sceneEffName;

    public static void OnSceneObjectClick(BaseGameObject obj) { }

    public void ResetAnim() { }
}
