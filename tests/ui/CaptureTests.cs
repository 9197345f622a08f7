/*
 * Takes a picture of the whole map and one of the present view, and checks their sizes and that
 * the camera is afterwards where it was.
 */
namespace Town.Tests;

/// <summary>Pictures that players save and share.</summary>
public sealed class CaptureTests : GameTest
{
    public CaptureTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        LoadMap(1);
        Step(30);
    }

    [Fact]
    public void The_whole_map_fits_into_one_picture_and_the_view_stays()
    {
        var camera = MapCameraController.instance;
        var before = (camera.main_camera.Node.Position, camera.ZDistance, camera.max_z_distance);
        var bounds = MapManager.Instance.GetMapMaxAndMixPos();
        var map = moduleView.CaptureMap(null);
        // X and Y bound the map from side to side, Z and W from bottom to top. Bounds of 0, 200, 0
        // and 100 would ask for a picture twice as wide as high.
        Assert.Equal((bounds.Y - bounds.X) / (bounds.W - bounds.Z), (float)map.Width / map.Height, 0.01f);
        Assert.True(map.Width == Screen.Width || map.Height == Screen.Height);
        Assert.Equal(before, (camera.main_camera.Node.Position, camera.ZDistance, camera.max_z_distance));
        var view = moduleView.CaptureCurrentPositionInMap(null, includeUI: false);
        Assert.Equal((Screen.Width, Screen.Height), (view.Width, view.Height));
    }
}
