namespace Town.Engine;

/// <summary>
/// A figure put together from layers that clips move. What belongs to a single skin lies in a node of that name below
/// <see cref="Skins"/>; all else is shared.
/// </summary>
public sealed class Figure : Component
{
    [Authored] string _skin = "", _animation = "";

    /// <summary>The parent of its skins.</summary>
    public Node? Skins;

    /// <summary>The skin that shows. Setting one that the figure does not have changes nothing.</summary>
    public string Skin
    {
        get => _skin;
        set
        {
            if (Skins?.Find(value) is not { } chosen) return;
            _skin = value;
            foreach (var skin in Skins.Children) skin.SetActive(skin == chosen);
        }
    }

    /// <summary>The clip that plays; setting it starts that clip, even if it is playing already.</summary>
    public string AnimationName
    {
        get => _animation;
        set
        {
            _animation = value;
            if (Get<ClipPlayer>() is not { } player) return;
            player.Clip = value;
            player.Play();
        }
    }

    protected override void OnEnabled()
    {
        Skin = _skin;
        if (_animation != "") AnimationName = _animation;
    }
}
