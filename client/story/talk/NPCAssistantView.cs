namespace Town;

/// <summary>Where the words stand, seen from the head.</summary>
public enum NPCAssitantOri { Left, Right, Up, Down }

/// <summary>A small head that says something about what the player sees, anywhere on the screen.</summary>
public sealed class NPCAssistantView : LayoutBase
{
    /// <summary>The name of the node for which a story waits.</summary>
    public const string MASK = "npc_assistant_mask";

    const string HEADS = "roundicon", ANYBODY = "1001", NOBODY = "-1";
    const float APPEAR = 0.2f;

    public Picture tex_head_icon;

    /// <summary>Everything except the area that takes taps.</summary>
    public Node root_trans;
    public Text lbl_text_left, lbl_text_right, lbl_text_up, lbl_text_down;

    /// <summary>The background of the head.</summary>
    public Node bg;
    public Node obj_left, obj_right, obj_up, obj_down, obj_mask;
    public AlphaGroup canvas_group;

    [NonSerialized] public bool click_end;

    public override bool IsStaticDepth => true;

    /// <summary>A slow double click on the line before doesn't close these words unread.</summary>
    internal override bool MayCost => true;

    protected override void OnCreated() => obj_mask.Name = MASK;

    public override void OnShow()
    {
        Tweens.Kill(canvas_group);
        canvas_group.Alpha = 0;
        canvas_group.Fade(1, APPEAR).SetEase(Ease.OutQuad);
    }

    /// <param name="head_icon">Empty for the usual head, -1 for none.</param>
    /// <param name="is_click_end">Whether a tap closes it.</param>
    public void SetData(Vector3 pos, NPCAssitantOri dir, string text, string head_icon, bool is_click_end, [ForScripts] StoryTrigger t)
    {
        foreach (var (way, box, label) in ((NPCAssitantOri, Node, Text)[])[(NPCAssitantOri.Left, obj_left, lbl_text_left),
            (NPCAssitantOri.Right, obj_right, lbl_text_right), (NPCAssitantOri.Up, obj_up, lbl_text_up),
            (NPCAssitantOri.Down, obj_down, lbl_text_down)])
        {
            box.SetActive(way == dir);
            label.Value = UtilsFunc.I18n(text);
            box.Find("more")?.SetActive(is_click_end);
        }
        bg.SetActive(head_icon != NOBODY);
        if (head_icon != NOBODY) tex_head_icon.SetTexture(HEADS, head_icon == "" ? ANYBODY : head_icon);
        tex_head_icon.Node.LocalScale = new(dir == NPCAssitantOri.Right ? 1 : -1, 1, 1);
        click_end = is_click_end;
        root_trans.LocalPosition = pos;
        obj_mask.SetActive(is_click_end);
        obj_mask.OnTap(Hide);
    }
}
