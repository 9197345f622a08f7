namespace Town;

/// <summary>
/// A line of a talk, with the portraits of those who talk: the speaker stands in front and in the light, the listener behind the paper.
/// It takes no touches; they reach the story.
/// </summary>
public sealed class NPCTalkView : LayoutBase
{
    const float APPEAR = 0.2f, IN_FRONT = 0.7f, BEHIND = 0.64f, DIMMED = 0.7058824f;

    /// <summary>The room for three lines; more of them grow upwards.</summary>
    const float LINES = 172;

    /// <summary>From the place of the speaker to that of the listener, whose portrait the paper covers at the bottom.</summary>
    static readonly Vector2 Back = new(150, 95);

    const float HOP = 0.25f, HIGH = -200, LOW = -209.9f;

    public Text lbl_left_text, lbl_right_text, lbl_name_left, lbl_name_right;
    public Image bg;
    public Picture tex_npc_icon1, tex_npc_icon2;

    /// <summary>The arrows that ask for the next touch.</summary>
    public Image img_left, img_right;
    public Node obj_left_name_root, obj_right_name_root;

    /// <summary>The whole window.</summary>
    public AlphaGroup canvas_group;

    Side[] _sides = [];
    double _completeFrom;

    TypewriterEffectEx type_left_writer => lbl_left_text.GetOrAddComponent<TypewriterEffectEx>();
    TypewriterEffectEx type_right_writer => lbl_right_text.GetOrAddComponent<TypewriterEffectEx>();

    sealed record Side(Picture Portrait, Node Plate, Text Name, Text Line, TypewriterEffectEx Writer, Image Arrow)
    {
        public readonly Vector2 Front = Portrait.Node.Rect.AnchoredPosition;
    }

    /// <summary>The open window; null while nobody talks.</summary>
    public static NPCTalkView? Instance { get => field.OrNull(); private set; }

    public override bool IsStaticDepth => true;

    protected override void OnCreated() => _sides =
    [
        new(tex_npc_icon1, obj_left_name_root, lbl_name_left, lbl_left_text, type_left_writer, img_left),
        new(tex_npc_icon2, obj_right_name_root, lbl_name_right, lbl_right_text, type_right_writer, img_right)
    ];

    public override void OnShow()
    {
        Instance = this;
        GUIManager.Instance.Hide(LayoutType.LevelUpView, LayoutType.TraderView);
        Tweens.Kill(canvas_group);
        canvas_group.Alpha = 0;
        canvas_group.Fade(1, APPEAR).SetEase(Ease.OutQuad);
        foreach (var side in _sides)
        {
            Hop(side.Arrow.Node);
            side.Arrow.Node.SetActive(false);
        }
    }

    public override void OnHide()
    {
        foreach (var side in _sides) side.Writer.Finish();
        Instance = null;
    }

    static void Hop(Node arrow)
    {
        Tweens.Kill(arrow);
        arrow.LocalPosition = arrow.LocalPosition with { Y = LOW };
        arrow.LocalMoveY(HIGH, HOP).SetEase(Ease.OutSine).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <param name="left_npc_id">The portrait on the left: of a person, a building or a thing of the map; 0 for none.</param>
    /// <param name="talk_npc_id">Which of the two speaks. Without portraits it is the narrator.</param>
    public void SetData(int left_npc_id, int right_npc_id, int talk_npc_id, string text)
    {
        bool isTold = left_npc_id == 0 && right_npc_id == 0;
        foreach (var (side, id) in _sides.Zip([left_npc_id, right_npc_id]))
        {
            bool speaks = id == talk_npc_id && id != 0;
            side.Portrait.Node.SetActive(id != 0);
            side.Line.Value = side.Name.Value = "";
            side.Arrow.Node.SetActive(false);
            side.Plate.SetActive(speaks);
            Place(side, speaks);
            if (speaks) Say(side, text, talk_npc_id);
            _GetTplData(id, out string[]? icon, out string nameId);
            side.Portrait.SetTexture(icon); // somebody without a portrait must not get the previous one
            if (nameId != "") side.Name.Value = UtilsFunc.I18n(nameId);
        }
        if (isTold)
        {
            obj_left_name_root.SetActive(true);
            Say(_sides[0], text, talk_npc_id);
        }
        foreach (var side in _sides) side.Name.Node.SetActive(side.Name.Value != "");
    }

    void Place(Side side, bool speaks)
    {
        var inward = new Vector2(side == _sides[0] ? 1 : -1, 1);
        side.Portrait.Node.Rect.AnchoredPosition = speaks ? side.Front : side.Front + Back * inward;
        float light = speaks ? 1 : DIMMED;
        side.Portrait.Node.LocalScale = new(speaks ? IN_FRONT : BEHIND);
        side.Portrait.Color = new(light, light, light, side.Portrait.Color.A);
        side.Portrait.Node.SetAsFirst();
        if (speaks) side.Portrait.Node.SiblingIndex = side.Plate.SiblingIndex;
        else side.Portrait.Node.SiblingIndex = Math.Max(0, bg.Node.SiblingIndex - 1);
    }

    void Say(Side side, string text, int speaker)
    {
        side.Writer.onFinished = null; // of the line before
        side.Writer.WordByWord(UtilsFunc.I18n(text), () =>
        {
            side.Arrow.Node.SetActive(true);
            _completeFrom = Clock.Time;
        });
        side.Writer.GetOrAddComponent<TalkVoice>().Say(speaker, side.Line.Value);
    }

    /// <summary>Finds the portrait and the name of a person, a building or a thing. Returns false without a portrait.</summary>
    public static bool _GetTplData(object id, out string[]? icon, out string nameId)
    {
        icon = null;
        nameId = "";
        if (moduleTpl.GetNPCTpl(id) is { } npc)
        {
            moduleDressUp.GetInfoByNpcId($"{id}", out icon);
            nameId = npc.nameId;
        }
        else if (moduleTpl.GetMapBuildingTpl(id) is { } building)
        {
            icon = building.icon;
            nameId = building.nameId;
        }
        else if (moduleTpl.GetMapResourceTpl(id) is { } thing)
        {
            icon = thing.icon;
            nameId = thing.nameId;
        }
        return icon is not null;
    }

    public bool GetTypewriterEffectExIsActive() => type_left_writer.isActive || type_right_writer.isActive;

    /// <summary>Whether the last letter has only just come. A touch now was meant to hurry the line, or is the second of a double click.</summary>
    public bool IsJustComplete => Clock.Time < _completeFrom + QuickTaps.DOUBLE_TAP;

    /// <summary>Completes the line at once.</summary>
    public void SetTypewriterEffectExFinish()
    {
        type_left_writer.Finish();
        type_right_writer.Finish();
    }

    protected override void Update()
    {
        foreach (var line in (Text[])[lbl_left_text, lbl_right_text])
        {
            float high = MathF.Max(LINES, line.PreferredHeight);
            if (line.Node.Rect.Height == high) continue;
            line.Node.Rect.Height = high;
            line.Node.LocalPosition = line.Node.LocalPosition with { Y = (high - LINES) / 2 };
        }
    }
}
