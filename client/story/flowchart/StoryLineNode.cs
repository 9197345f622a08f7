using System.Drawing;
using Town;
using Color = Town.Engine.Color;

namespace Quillmark;

/// <summary>Anything that is drawn as a box in a chart of stories. Only tools for authors read these charts;
/// the game itself never does.</summary>
[ForScripts]
public class StoryLineNode : Component
{
    public RectangleF nodeRect = new(0, 0, 120, 30);
    public Color tint = Color.White;
    public bool useCustomTint;

    public virtual RectangleF _NodeRect { get => nodeRect; set => nodeRect = value; }
    public virtual Color Tint { get => tint; set => tint = value; }
    public virtual bool UseCustomTint { get => useCustomTint; set => useCustomTint = value; }
}
