namespace Town;

// The three kinds of bombs on their way to the map.
public partial class MapCameraController
{
    public void PreCreateBomb(Vector3 pos) { }

    public void PreCreateMiniBomb(Vector3 pos) { }

    public void PreCreateGuildMineBomb(Vector3 pos) { }
}
