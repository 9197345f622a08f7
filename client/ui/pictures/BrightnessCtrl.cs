namespace Town;

/// <summary>Keeps a picture as bright as <see cref="brightness"/> says, which clips change.</summary>
public sealed class BrightnessCtrl : Component
{
    public float brightness = 1;

    Material? _material;

    protected override void OnCreated()
    {
        _material = Get<Picture>()?.Material ?? Get<Renderer>()?.Material ?? new("Brightness");
        if (Get<Picture>() is { } picture) picture.Material = _material;
        else if (Get<Renderer>() is { } renderer) renderer.Material = _material;
    }

    protected override void Update() => _material?.SetVector("_Multiplier", new(brightness));
}
