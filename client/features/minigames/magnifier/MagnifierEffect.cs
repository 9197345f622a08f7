namespace Town;

/// <summary>A lens over a picture. It clears near something hidden, and tells what that is when held over it.</summary>
public sealed class MagnifierEffect : Component, IPress, IRelease, IBeginDrag, IDrag
{
    const float distortionPower = 0.35f, FOLLOWS = 10, TIPS = 0.2f;

    /// <summary>How far from the middle of the lens a mark may be shown, as a share of the radius.</summary>
    const float RIM = 0.6f;

    /// <summary>The lens, the enlarged copy in it, and the picture.</summary>
    public Node magnifier;
    public Image scaledImage, sourceImage;

    /// <summary>The mark, as it is seen in the lens, on something that was found.</summary>
    public Image scaledMark;

    /// <summary>Fills up while something hidden is under the lens.</summary>
    public Image progress;
    public Node objTips;
    public Text lblTitle, lblDesc;
    public float radius = 150, scale = 2;
    public MagnifierItem[] items;

    readonly Material _lens = new("UI/Magnifier");
    RespCommon.MagnifierData? _data;
    Vector2 _target;
    int examineIndex = -1;
    float timer;
    bool _isTold;
    string _title = "", _desc = "";

    AlphaGroup Tips => objTips.GetOrAdd<AlphaGroup>();

    Vector2 PictureSize => sourceImage.Node.Rect.Size;

    Vector2 Lens { get => magnifier.Rect.AnchoredPosition; set => magnifier.Rect.AnchoredPosition = value; }

    protected override void OnCreated() => scaledImage.Material = _lens;

    /// <param name="isInit">Whether the window is just opening; otherwise something was found.</param>
    public void SetData(RespCommon.MagnifierData data, bool isInit)
    {
        _data = data;
        if (isInit)
        {
            _isTold = data.magnifierItems.Length > 0;
            Begin(data.tpl?.prefab ?? "").Forget();
            Lens = _target = default;
            Forget();
            Tweens.Kill(Tips);
            Tips.Alpha = 0;
        }
        foreach (var (i, item) in items.Index())
            if (data.tpl?.itemIds.ElementAtOrDefault(i) is { } id)
                item.SetData(moduleTpl.GetMagnifierItemTpl(id), data.magnifierItems.Contains(id), isSilent: isInit);
    }

    public void Blink()
    {
        foreach (var item in items) item.Blink();
    }

    /// <summary>Loads the picture. Only then is there something to search.</summary>
    async Task Begin(string name)
    {
        if (sourceImage.Sprite is null)
        {
            if (await Here(AssetBundleManager.Load<Sprite>("hidden", "scene-" + name)) is not { } picture) return;
            sourceImage.Sprite = picture;
            scaledImage.Sprite = picture;
        }
        if (!_isTold) ShowHowTip();
    }

    // ---- the lens follows the finger

    void IPress.OnPress(PointerEvent it) => MoveTo(it);

    /// <summary>Moves the lens. The first tap that finds nothing shows once more how the search works.</summary>
    void IRelease.OnRelease(PointerEvent it)
    {
        MoveTo(it);
        if (_isTold || Array.Exists(items, item => item.IsUnder(_target))) return;
        _isTold = true;
        ShowHowTip();
    }

    static void ShowHowTip() => moduleView.ShowStaticTipsWithId("magnifier.rest", HUDController.NEWS);

    void IBeginDrag.OnBeginDrag(PointerEvent it) => MoveTo(it);

    void IDrag.OnDrag(PointerEvent it) => MoveTo(it);

    void MoveTo(PointerEvent it)
    {
        var most = PictureSize / 2 - new Vector2(radius * 0.6f);
        _target = Vector2.Clamp(Canvas.ToLocal(sourceImage.Node, it.Position), -most, most);
    }

    protected override void Update()
    {
        if (_data is null || sourceImage.Sprite is null) return;
        float part = Math.Clamp(Clock.Delta * FOLLOWS, 0, 1);
        Lens += (_target - Lens) * MathF.Min(part * part * (3 - 2 * part) * 3, 1); // never beyond the target, even in a slow frame
        Look();
        Paint();
    }

    void Look()
    {
        int index = Array.FindIndex(items, item => item.IsUnder(Lens));
        if (index != examineIndex)
        {
            Forget();
            examineIndex = index;
            if (index >= 0)
            {
                _title = items[index].Title;
                _desc = items[index].Desc;
            }
        }
        if (index < 0) return;
        var found = items[index];
        if (!found.examined) timer += Clock.Delta;
        progress.FillAmount = found.examined ? 1 : Math.Clamp(timer / found.examineTime, 0, 1);
        ShowTips();
        if (found.examined || progress.FillAmount < 1) return;
        found.examined = true;
        timer = 0; // if the server refuses the find, it takes as long again
        moduleMagnifier.ExamineMagniferItem(_data!.mapId, _data.itemId, found.Id).Forget();
    }

    void Forget()
    {
        examineIndex = -1;
        timer = 0;
        progress.FillAmount = 0;
        Tweens.Kill(Tips);
        Tips.Fade(0, TIPS);
    }

    /// <summary>Shows the description letter by letter, and the name last. The tip stays on the side of the lens that has room.</summary>
    void ShowTips()
    {
        float share = progress.FillAmount;
        lblTitle.Value = share < 1 ? "???" : _title;
        lblDesc.Value = _desc[..(int)(_desc.Length * share)];
        var side = new Vector2(Lens.X < 0 ? 1 : -1, 0) * (radius + objTips.Rect.Width / 2 + 24);
        objTips.Rect.AnchoredPosition = side;
        if (Tips.Alpha < 1 && !Tweens.IsTweening(Tips)) Tips.Fade(1, TIPS);
    }

    void Paint()
    {
        var size = PictureSize;
        scaledImage.Node.LocalScale = new(scale);
        scaledImage.Node.Rect.AnchoredPosition = -Lens * scale;
        scaledMark.Node.SetActive(examineIndex >= 0);
        if (examineIndex >= 0)
        {
            var place = (items[examineIndex].MarkPlace - Lens) * scale;
            scaledMark.Node.Rect.AnchoredPosition = place * MathF.Min(1, radius * RIM / place.Length());
            scaledMark.Color = items[examineIndex].imgExamined.Color;
        }
        _lens.SetFloat("_Radius", radius / scale);
        _lens.SetFloat("_CenterX", (Lens.X + size.X / 2) / size.X);
        _lens.SetFloat("_CenterY", (Lens.Y + size.Y / 2) / size.Y);
        _lens.SetFloat("_Width", size.X);
        _lens.SetFloat("_Height", size.Y);
        _lens.SetFloat("_Distortion", Distortion(items.Min(item => item.DistanceTo(Lens)), radius));
    }

    /// <summary>How much the lens distorts: not at all within one radius of something hidden, fully from one and a half on.</summary>
    public static float Distortion(float distance, float radius) =>
        distortionPower * Math.Clamp((distance - radius) / (radius * 0.5f), 0, 1);
}

/// <summary>Something hidden in a picture.</summary>
public sealed class MagnifierItem : Component
{
    const float FADE = 0.6f, NEAR = 12;

    /// <summary>The mark around it once it is found.</summary>
    public Image imgExamined;

    /// <summary>Seconds under the lens until it counts as found.</summary>
    public float examineTime = 1.6f;

    [NonSerialized] public bool examined;

    TplMagnifierItem? tpl;

    public Vector2 MarkPlace => Node.Rect.AnchoredPosition + imgExamined.Node.Rect.AnchoredPosition;

    public string Id => tpl?.id ?? "";

    public string Title => UtilsFunc.I18n(tpl?.nameId ?? "");

    public string Desc => UtilsFunc.I18n(tpl?.desc ?? "");

    /// <summary>Shows whether it has been found. Only a new find makes a sound.</summary>
    public void SetData(TplMagnifierItem? row, bool isFound, bool isSilent)
    {
        bool isNews = !isSilent && isFound && imgExamined.Color.A < 0.5f && !Tweens.IsTweening(imgExamined);
        tpl = row;
        examined = isFound;
        if (isNews && row is { finishSound: not "" }) SoundManager.Instance.PlayEffect(row.finishSound);
        Tweens.Kill(imgExamined);
        if (isSilent) imgExamined.Color = imgExamined.Color with { A = isFound ? 1 : 0 };
        else imgExamined.Fade(isFound ? 1 : 0, FADE);
    }

    public void Blink() => imgExamined.Fade(0, 0.4f).SetLoops(6, LoopKind.BackAndForth).SetEase(Ease.InOutSine);

    /// <summary>Whether it lies under the middle of the lens, or just beside it.</summary>
    /// <param name="lens">Where the lens is, from the middle of the picture.</param>
    public bool IsUnder(Vector2 lens) => DistanceTo(lens) <= NEAR;

    public float DistanceTo(Vector2 lens)
    {
        var rect = Node.Rect;
        return Vector2.Max(Vector2.Abs(lens - rect.AnchoredPosition) - rect.Size / 2, default).Length();
    }
}
