namespace Town;

/// <summary>Looks through a camera: a wheel brings the picture into focus, and then it can be taken, once.</summary>
public sealed partial class CameraPictureView : LayoutBase
{
    static readonly Color Plain = new(134 / 255f, 61 / 255f, 16 / 255f), Chosen = new(0, 106 / 255f, 100 / 255f);

    public Node mask, btn_close, btn_help;

    /// <summary>The picture and the places where it rests, where it is shown once it is taken, and to which it flies then.</summary>
    public Image icon;
    public Node parent, targetParent, targetpos;

    /// <summary>The paper behind a picture that was taken, with a word below it.</summary>
    public AlphaGroup print;

    /// <summary>What lies over the picture while it is out of focus, and the light of the flash.</summary>
    public Node root_mask, anim;

    /// <summary>The wheel, with a number and a highlight in each sector.</summary>
    public Node trans_focus;
    public Text[] hurts;
    public Node[] bg_hurts;

    /// <summary>The button for a turn, its cover when there is nothing left to do, and the button that turns the wheel over.</summary>
    public Node btn_focus, focus_mask, btn_change_turnable;
    public Text lbl_cost, lbl_wheel;
    public Node btn_photo;

    /// <summary>The scale that shows how far the picture is from focus.</summary>
    public Node bg_cursor, obj_cursor, focus_anim;
    public CameraPictureCursorItem[] cursor_items;

    public float _maxRadius = 15, _duration = 3;
    public int _cyclesNum = 2;

    string _cameraId = "";
    TplCameraPicture _tpl = new();
    RespCameraPictureData _date = new();
    Image[] _phothImages = [];

    /// <summary>Whether the other side of the wheel is in use. It stays so when the window opens again.</summary>
    bool _rouletteKey;
    int _nextHurtIdx;
    bool _isFocus, _isChanging, _pictureShowing;

    bool IsInFocus => _date.distance == 0;

    bool IsTaken => _date.collected != 0;

    int Cost => _rouletteKey ? _tpl.rouletteStamina2 : _tpl.rouletteStamina1;

    int Length => Math.Max(1, _tpl.length);

    public static void Show(string cameraId) => Open<CameraPictureView>(view => view.SetData(cameraId));

    [Sample("camera")] static void ShowSample() => Show("4901");

    [Sample("camera-sharp")] static void ShowSharp() => Show("4902");

    protected override void OnCreated()
    {
        _phothImages = [.. btn_photo.All<Image>(inactiveToo: true)];
        icon.Material = new("PictureBlur");
        btn_help.OnTap(static () => HelpItemView.Show("ui.camera.help"));
        btn_focus.OnTap(Spin);
        btn_photo.OnTap(Photograph);
        btn_change_turnable.OnTap(ChangeRoulette);
        focus_mask.OnTap(ShowFocusedTip);
        trans_focus.OnTap(() =>
        {
            if (IsInFocus) ShowFocusedTip();
            else btn_focus.Pulse();
        });
        icon.OnTap(() =>
        {
            if (IsTaken) Skip();
            else Photograph().Forget();
        });
    }

    public override void OnShow()
    {
        focus_anim.SetActive(false);
        Listen(moduleCameraPicture, ModuleCameraPicture.EVENT_FOCUSSTAGE_UPDATE, RefreshPhoto);
        Tweens.Kill(trans_focus);
        trans_focus.LocalAngles = Vector3.Zero;
        trans_focus.LocalScale = Vector3.One;
        _nextHurtIdx = _clickTimes = 0;
    }

    protected override void CloseByHand()
    {
        if (!_pictureShowing && !_isFocus && !_isChanging) Hide();
    }

    void ShowFocusedTip()
    {
        if (!IsTaken) Tip("ui.camera.focusdone");
    }

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    void SetData(string cameraId)
    {
        _cameraId = cameraId;
        _tpl = moduleTpl.GetCameraPicturetTpl(cameraId) ?? new();
        LayPictureBack();
        if (_tpl.pictureIcon.Length > 1) icon.SetTexture(_tpl.pictureIcon);
        SetRouletteInfo();
        RefreshPhoto();
        icon.Node.SetActive(!IsTaken);
        for (int i = 0; i < cursor_items.Length; i++)
        {
            int value = i - Length;
            cursor_items[i].Node.SetActive(value <= Length);
            if (value <= Length) cursor_items[i].SetData(value % 3 == 0, value);
        }
        Layouts.Run();
        obj_cursor.LocalPosition = new(CursorAt, 0, 0);
    }

    /// <summary>Where the cursor stands on the scale: in the middle of its tick.</summary>
    float CursorAt => bg_cursor.Rect.Width * (1 - 1f / (2 * Length + 1)) / 2 * _date.distance / Length;

    public void SetRouletteInfo()
    {
        int[] values = _rouletteKey ? _tpl.rouletteKey2 : _tpl.rouletteKey1;
        for (int i = 0; i < hurts.Length; i++) hurts[i].Value = $"{values.ElementAtOrDefault(i)}";
        lbl_cost.Value = $"{Cost}";
        lbl_wheel.Value = UtilsFunc.I18n(_rouletteKey ? "ui.camera.fine" : "ui.camera.coarse");
        Highlight(_nextHurtIdx);
    }

    /// <param name="sector">-1: none.</param>
    void Highlight(int sector)
    {
        for (int i = 0; i < hurts.Length; i++)
        {
            hurts[i].Color = i == sector ? Chosen : Plain;
            bg_hurts[i].SetActive(i == sector);
        }
    }

    public void RefreshPhoto()
    {
        Tweens.Kill(btn_photo);
        btn_photo.LocalScale = Vector3.One;
        _date = moduleCameraPicture.GetCameraPictureData(_cameraId) ?? _date;
        icon.Material!.SetFloat("_BlurRadius", _maxRadius * Math.Abs(_date.distance) / Length + 1);
        root_mask.SetActive(!IsInFocus);
        focus_mask.SetActive(IsInFocus || IsTaken);
        bool isReady = IsInFocus && !IsTaken;
        foreach (var image in _phothImages) image.SetGreyColor(!isReady);
        if (isReady) btn_photo.Scale(0.95f, 1).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    // ---- the wheel

    async Task Spin()
    {
        if (_isChanging || _isFocus || _pictureShowing) return;
        if (moduleUser.account?.stamina < Cost)
        {
            GemChargeView.Show(GemChargeView.GemCostType.power);
            return;
        }
        if (IsInFocus || IsTaken) return;
        using var turning = Meanwhile.On(on => _isFocus = on);
        if (await Here(moduleCameraPicture.FocusPictureAsync(_cameraId, _rouletteKey ? 2 : 1)))
        {
            _date = moduleCameraPicture.GetCameraPictureData(_cameraId)!;
            Highlight(-1);
            _nextHurtIdx = Math.Max(0, Array.FindLastIndex(hurts, text => text.Value == $"{_date.moveDistance}"));
            await Turn();
        }
    }

    async Task Turn()
    {
        await Here(trans_focus.LocalRotateFar(new(0, 0, _cyclesNum * 360 + 360 / hurts.Length * _nextHurtIdx), _duration)
            .SetEase(Ease.OutQuad).Task);
        obj_cursor.LocalMoveX(CursorAt, 0.5f);
        RefreshPhoto();
        focus_anim.SetActive(false);
        focus_anim.SetActive(true);
        focus_anim.Grow();
        Highlight(_nextHurtIdx);
    }

    /// <summary>Turns the wheel over. The other side has other steps.</summary>
    async Task ChangeRoulette()
    {
        const float HALF = 0.2f;
        if (_isChanging || _isFocus || IsInFocus || IsTaken) return;
        using var changing = Meanwhile.On(on => _isChanging = on);
        await Here(trans_focus.ScaleX(0, HALF).SetEase(Ease.InSine).Task);
        _rouletteKey = !_rouletteKey;
        SetRouletteInfo();
        await Here(trans_focus.ScaleX(1, HALF).SetEase(Ease.OutSine).Task);
    }
}

/// <summary>A tick of the scale; some bear a number.</summary>
public sealed class CameraPictureCursorItem : Component
{
    public Node short_line, long_line;
    public Text lbl_cursor;

    public void SetData(bool isShow, int num)
    {
        short_line.SetActive(!isShow);
        long_line.SetActive(isShow);
        lbl_cursor.Node.SetActive(isShow);
        lbl_cursor.Value = $"{num}";
    }
}
