using System.Collections;

namespace Town;

/// <summary>A jigsaw puzzle of a torn picture. Pieces are dragged from a pile to their places.
/// One in a wrong place stays grey and can be moved.</summary>
public sealed class PictureView : LayoutBase
{
    const int PILE = -1;
    const float BACK = 0.2f, DISPLACED = 0.5f, JOY = 0.9f, TO_BAG = 0.5f;

    public Node mask, btnHelp, btnClose, btnGo;

    /// <summary>The whole board, and what is seen behind the pieces.</summary>
    public Node imageBg;
    public Image imageFull;
    public PictureItem[] items;

    /// <summary>The pile: the piece that can be taken, and the one below it.</summary>
    public Image imageTop, imageFrag;
    public Node pile;
    public Text txtNum;

    /// <summary>The piece that follows the finger.</summary>
    public Image imageDrag;

    /// <summary>The picture in one piece, and its frame.</summary>
    public Image imagePic;
    public Node imageOut, particleDone;

    Sprite[] _sprites = [];
    TplPicture? _tplPic;
    string _buildingGid = "";

    /// <summary>Whether the picture is only to be looked at. It is whole then, even if the player lacks pieces.</summary>
    bool _showOnly;

    /// <summary>Whether a piece is being dragged.</summary>
    bool _canDrag;

    /// <summary>Whether a piece that was let go is still on its way to its place.</summary>
    bool _isBusy;

    /// <summary>Whether the last piece was placed since the window opened. Its story then follows when it closes.</summary>
    bool _checkStory;

    /// <summary>The place from which the piece was taken, or the <see cref="PILE"/>.</summary>
    int _source;

    /// <summary>The place onto which the piece would fall; <see cref="PILE"/>: none.</summary>
    int _lastSel;

    RespCommon.PictureData? Data => _tplPic is null || _showOnly ? null : moduleUser.GetPictureData(_tplPic.id);

    bool IsWhole => _showOnly || Data?.status == RespCommon.PictureData.WHOLE;

    public override bool HideMainMenu => true;

    /// <param name="buildingGid">The building where it is put together; "" when it is opened from the bag.</param>
    /// <param name="showOnly">Whether it is only to be looked at.</param>
    public static void Show(string tplId, string buildingGid, bool showOnly) =>
        Open<PictureView>(view => view.SetData(tplId, buildingGid, showOnly).Forget());

    /// <summary>Puts the next piece where it belongs, for tours.</summary>
    [Sample("photo-piece")]
    static void PlacePiece()
    {
        if (moduleView.GetLayout(LayoutType.PictureView) is not PictureView open || open.Data is not { fragments: [var fragment, ..] })
            return;
        open.OnBeginDrag(PILE);
        open.imageDrag.Node.Position = open.items[fragment - 1].Node.Position;
        open.OnDrag(default);
        open.OnEndDrag().Forget();
    }

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.picture.help"));
        btnClose.OnTap(CloseByHand);
        btnGo.OnTap(() =>
        {
            Hide();
            if (moduleTpl.GetGoLogicTpl(_tplPic?.goLogicId) is { } way) moduleItem.GotoWithLogicParams(way);
        });
        for (int i = 0; i < items.Length; i++)
        {
            int index = i;
            Hear(items[i].Node, i);
            items[i].Node.OnTap(() => Explain(index));
        }
        Hear(imageTop.Node, PILE);
        imageTop.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.photo.pull"));
    }

    /// <summary>Answers a tap on a place: the player may not know yet that pieces have to be dragged, or may have none left.</summary>
    void Explain(int index)
    {
        if (IsWhole || Data is not { } data) return;
        if (data.process[index] == index + 1) items[index].PlayForbidAnim();
        else moduleView.ShowStaticTipsWithId(btnGo.Active ? "help.photo.2" : "ui.photo.pull");
    }

    void Hear(Node node, int index)
    {
        var listener = EventListener.Get(node);
        listener.onBeginDrag = _ => OnBeginDrag(index);
        listener.onDrag = (_, delta) => OnDrag(delta);
        listener.onEndDrag = _ => OnEndDrag().Forget();
    }

    public override void OnShow()
    {
        _canDrag = _isBusy = _checkStory = false;
        _lastSel = PILE;
        _sprites = [];
        _tplPic = null;
        foreach (var part in (Node[])[imagePic.Node, imageOut, particleDone, btnGo, imageDrag.Node, pile]) part.SetActive(false);
        Tweens.Kill(imageBg);
        (imageBg.LocalScale, imageBg.GetOrAdd<AlphaGroup>().Alpha) = (Vector3.One, 1);
        imageBg.Rect.AnchoredPosition = _home ??= imageBg.Rect.AnchoredPosition;
        foreach (var item in items) item.SetData(0, null, 0);
        // The window may have closed while a piece was being dragged.
        foreach (var source in items.Select(static item => item.Node).Append(imageTop.Node)) source.GetOrAdd<AlphaGroup>().Alpha = 1;
    }

    Vector2? _home;

    async Task SetData(string tplId, string buildingGid, bool showOnly)
    {
        _buildingGid = buildingGid;
        _showOnly = showOnly;
        _tplPic = moduleTpl.GetPictureTpl(tplId);
        if (_tplPic is not { icon: [var bundle, var asset, ..] } row || (Data is null && !showOnly && !await moduleUser.InitPicture(tplId)))
        {
            Log.Warning($"无法获取拼图数据 {tplId}");
            Hide();
            return;
        }
        var whole = await Here(AssetBundleManager.Load<Sprite>(bundle, asset));
        var behind = row.bgIcon is [var ground, var own, ..] ? await Here(AssetBundleManager.Load<Sprite>(ground, own)) : whole;
        if (_tplPic != row || whole is null) return;
        imageFull.Sprite = behind;
        imagePic.Sprite = whole;
        _sprites = Cut(whole, row.xSize, row.ySize);
        Refresh();
    }

    static Sprite[] Cut(Sprite whole, int columns, int rows)
    {
        int wide = whole.Area.Width / columns, high = whole.Area.Height / rows;
        return
        [
            .. from row in Enumerable.Range(0, rows)
               from column in Enumerable.Range(0, columns)
               select new Sprite(whole.Texture)
               {
                   Area = new(whole.Area.Left + column * wide, whole.Area.Top + row * high, whole.Area.Left + (column + 1) * wide,
                       whole.Area.Top + (row + 1) * high)
               }
        ];
    }

    Sprite? Piece(int fragment) => _sprites.ElementAtOrDefault(fragment - 1);

    void Refresh()
    {
        bool isWhole = IsWhole;
        imagePic.Node.SetActive(isWhole);
        imageOut.SetActive(isWhole);
        int[] hand = Data?.fragments ?? [], placed = Data?.process ?? [];
        btnGo.SetActive(!isWhole && hand.Length == 0 && placed.Contains(0));
        pile.SetActive(hand.Length > 0 && !isWhole);
        Fill(imageTop, hand.ElementAtOrDefault(0));
        Fill(imageFrag, hand.ElementAtOrDefault(1));
        txtNum.Value = $"{hand.Length}";
        for (int i = 0; i < items.Length; i++) items[i].SetData(placed.ElementAtOrDefault(i), Piece(placed.ElementAtOrDefault(i)), i + 1);
    }

    void Fill(Image image, int fragment)
    {
        image.Sprite = Piece(fragment);
        image.Node.Parent!.SetActive(fragment > 0);
    }

    // ---- dragging a piece

    void OnBeginDrag(int index)
    {
        if (_canDrag || _isBusy || Data is not { } data || IsWhole) return;
        int fragment = index == PILE ? data.fragments.FirstOrDefault() : data.process[index];
        if (index != PILE && fragment == index + 1) items[index].PlayForbidAnim(); // it is in the right place
        if (fragment == 0 || (index != PILE && fragment == index + 1)) return;
        _canDrag = true;
        _source = index;
        _lastSel = PILE;
        imageDrag.Sprite = Piece(fragment);
        imageDrag.Node.SetActive(true);
        imageDrag.Node.Position = SourceNode.Position;
        imageDrag.Node.Scale(1.06f, 0.1f);
        SourceNode.GetOrAdd<AlphaGroup>().Alpha = 0.25f;
        SoundManager.Instance.PlayEffect("pick_up");
    }

    Node SourceNode => _source == PILE ? imageTop.Node : items[_source].Node;

    void OnDrag(Vector2 delta)
    {
        if (!_canDrag) return;
        imageDrag.Node.LocalPosition += new Vector3(delta * CanvasScalerEx.scalingRatio, 0);
        int over = Array.FindIndex(items, item => item.IsUnder(imageDrag.Node.Position));
        if (over >= 0 && (over == _source || !items[over].CanDrop)) over = PILE;
        if (over == _lastSel) return;
        if (_lastSel != PILE) items[_lastSel].SetSelect(false);
        _lastSel = over;
        if (over != PILE) items[over].SetSelect(true);
    }

    async Task OnEndDrag()
    {
        if (!_canDrag) return;
        _canDrag = false;
        using var flight = Meanwhile.On(on => _isBusy = on);
        if (_lastSel == PILE || Data is not { } data) await FlyBack(BACK);
        else await Drop(data, _lastSel);
    }

    async Task Drop(RespCommon.PictureData data, int target)
    {
        int fragment = _source == PILE ? data.fragments[0] : data.process[_source], displaced = data.process[target];
        items[target].SetSelect(false);
        items[target].SetData(fragment, Piece(fragment), target + 1);
        imageDrag.Node.SetActive(false);
        string picture = _tplPic!.id;
        var reply = await moduleUser.PutFragment(picture, fragment, target);
        if (reply is not null && moduleUser.GetPictureData(picture)?.status == RespCommon.PictureData.WHOLE) Finish(picture, reply);
        if (!isShow) return;
        SourceNode.GetOrAdd<AlphaGroup>().Alpha = 1;
        Refresh();
        if (reply is null) return;
        items[target].PlayDropAnim();
        if (_source != PILE && displaced > 0) items[_source].PlayDropAnim();
        if (_source == PILE && displaced > 0)
        {
            imageDrag.Sprite = Piece(displaced);
            imageDrag.Node.SetActive(true);
            await FlyBack(DISPLACED);
        }
    }

    async Task FlyBack(float seconds)
    {
        imageDrag.Node.Scale(1, seconds);
        await imageDrag.Node.Move(SourceNode.Position, seconds).SetEase(Ease.OutSine).Task;
        if (!this.Exists()) return;
        imageDrag.Node.SetActive(false);
        SourceNode.GetOrAdd<AlphaGroup>().Alpha = 1;
    }

    // ---- the whole picture

    /// <summary>Celebrates. If the player has closed the window before the answer, the story comes as late as the prizes.</summary>
    void Finish(string picture, RespPutFragmentIn reply)
    {
        string stand = _buildingGid;
        var showPrizes = GUIManager.Instance.HereOrLater(() =>
        {
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
            if (stand != "") moduleMap.DispatchEvent(ModuleMap.EVENT_BUILDING_UPGRADE, stand);
        });
        if (isShow) StartRoutine(Celebrate(showPrizes));
        else GUIManager.Instance.WhenFree(() => StoryDataManager.Instance.CheckFinishPictureStory(picture)).Forget();
    }

    IEnumerator Celebrate(Action showPrizes)
    {
        _checkStory = true;
        particleDone.SetActive(true);
        imageBg.PunchScale(new(0.05f), 0.6f);
        SoundManager.Instance.PlayEffect("win");
        yield return Wait.Seconds(JOY);
        showPrizes();
    }

    /// <summary>Closes the window. A picture that was just completed flies into the bag first.</summary>
    protected override void CloseByHand()
    {
        if (!_checkStory) Hide();
        else if (!Tweens.IsTweening(imageBg))
        {
            imageBg.Scale(0.1f, TO_BAG).SetEase(Ease.InBack);
            imageBg.AnchorMove(imageBg.Rect.AnchoredPosition + new Vector2(700, -500), TO_BAG).SetEase(Ease.InSine).OnComplete(Hide);
        }
    }

    public override void OnHide()
    {
        _canDrag = false; // letting go now puts no piece down
        if (_checkStory && _tplPic is not null && !moduleView.isReconnect) StoryDataManager.Instance.CheckFinishPictureStory(_tplPic.id);
    }
}
