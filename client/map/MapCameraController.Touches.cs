namespace Town;

// What the finger does, as the input layer tells it on the bus.
public partial class MapCameraController
{
    void OnMouseSceneDown(object?[] all_params) { }

    void OnMouseSceneMove(object?[] all_params) { }

    void OnMouseSceneHold(object?[] all_params) { }

    void OnMouseSceneUp(object?[] all_params) { }

    void OnScrollChanged(object?[] all_params) { }

    void OnMouseUIDown(object?[] all_params) { }

    /// <summary>The little answer of the ground to a finger.</summary>
    public void ShowClickEffect(Vector3 screenPos) { }

    public void SetMapCameraDisplay(bool isShow) { }
}
