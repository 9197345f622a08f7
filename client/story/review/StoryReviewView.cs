/*
 * Fills one window in two ways, chosen by the isStory argument of SetData: a row of slides from a
 * review template, or one picture of an item. While a story plays, the button and a timer both
 * lead to _OnNext, which scrolls on and, after the last slide, asks for the reward and hides the
 * window. In both cases the list's Centred event sets pageIndex through _ShowPage, so texts and
 * dots follow the list and not the button. OnCreated has to run before SetData, as it measures
 * orgSize and gathers the dots.
 */
namespace Town;

/// <summary>Shows pictures one after the other (lantern slides): in a story, where the last one brings a reward,
/// or out of the bag, where the player can swipe through them. Single pictures are shown here, too.</summary>
public sealed class StoryReviewView : LayoutBase
{
    /// <summary>The name of the button for which a story waits.</summary>
    public const string NEXT = "Image_NextBtn";

    const string PICTURES = "storyreview";
    const float SPEED = 5000, FRAME = 15;
    const int REWARD_FLIGHT = 6, SEE_REWARD = 1000;
    const float CAMERA_SHAPE = 1.5625f, CHAIN_SHAPE = 1.7244202f;

    public Node panelMask, panelTitle, btnClose, btnNext, panelDots, commonRoot;
    public Text txtTitle, txtDesc, txtButton;
    public LoopList scrollCtrl;
    public Image imgDot, imgSel;
    public RawImage commonIcon;
    public Node border;

    /// <summary>Called when the window has closed, for a story that waits for that.</summary>
    [NonSerialized] public Action? closed;

    readonly List<Image> dots = [];
    TplStoryReview? tpl;
    TplItem? itemTpl;
    bool inStory, isStory = true, _isPaid;
    int pageIndex = -1, timerId = -1;
    Vector2 orgSize;

    /// <param name="callback">Gets the window as soon as it is filled.</param>
    /// <param name="isStory">False to show the single picture of an item instead.</param>
    public static void Show(string reviewId, Action<StoryReviewView>? callback = null, bool isStory = true, TplItem? item = null) =>
        Open<StoryReviewView>(view => view.SetData(reviewId, callback, isStory, item));

    protected override void OnCreated()
    {
        btnNext.Name = NEXT;
        orgSize = commonRoot.Rect.Size;
        foreach (var dot in panelDots.Children) dots.Add(dot.Get<Image>()!);
        scrollCtrl.Centres = true;
        scrollCtrl.WheelStep = orgSize.X; // a slide
        // Reacts only when another slide has reached the centre, so the page already shown isn't
        // filled again.
        scrollCtrl.Centred += cell => { if (cell.Get<Slide>()!.Index is var index && index != pageIndex) _ShowPage(index); };
    }

    public override void OnShow()
    {
        panelMask.OnTap(CloseByHand);
        btnNext.OnTap(() => _OnNext().Forget());
    }

    /// <summary>Closes the window, but not in a story, which goes on to the last slide.</summary>
    protected override void CloseByHand()
    {
        if (!inStory) Hide();
    }

    public override void OnHide()
    {
        StopTimer();
        // The field is emptied before the call, so a listener runs once, and one that sets closed
        // again for a later showing keeps its entry.
        var listener = closed;
        closed = null;
        listener?.Invoke();
    }

    public void SetData(string reviewId, Action<StoryReviewView>? callback, bool isStory, TplItem? item)
    {
        this.isStory = isStory;
        _isPaid = false;
        commonRoot.SetActive(!isStory);
        scrollCtrl.Node.SetActive(isStory);
        if (isStory)
        {
            _SetReviewId(reviewId);
            callback?.Invoke(this);
        }
        else if (item is not null)
        {
            SetMode(isTold: false);
            panelDots.SetActive(false);
            _ShowPicture(item).Forget();
        }
    }

    void SetMode(bool isTold)
    {
        inStory = isTold;
        panelTitle.SetActive(!isTold);
        panelDots.SetActive(!isTold);
        btnNext.SetActive(isTold);
    }

    void _SetReviewId(string reviewId)
    {
        tpl = moduleTpl.GetStoryReviewTpl(reviewId);
        if (tpl is null)
        {
            Log.Error($"there are no slides {reviewId}");
            Hide();
            return;
        }
        SetDots(tpl.images.Length);
        txtTitle.Value = UtilsFunc.I18n(tpl.title);
        SetMode(StoryDataManager.Instance.IsCurrentStoryPlaying());
        scrollCtrl.Show<Slide>(tpl.images.Length, (slide, i) => slide.Show(i, PICTURES, tpl.images[i]));
        scrollCtrl.Position = Vector2.Zero;
        _ShowPage(0);
        if (inStory) StartTimer();
    }

    /// <summary>
    /// Needs at least one dot in the panel, as new ones are copies of the first. Surplus dots are
    /// hidden and kept: after 5 slides, a show of 2 hides three.
    /// </summary>
    void SetDots(int count)
    {
        while (dots.Count < count) dots.Add(dots[0].Node.Copy(panelDots).Get<Image>()!);
        for (int i = 0; i < dots.Count; i++)
        {
            dots[i].Node.Name = $"{i}";
            dots[i].Node.SetActive(i < count);
        }
    }

    void _ShowPage(int index)
    {
        pageIndex = index;
        // itemTpl stays set after a picture was shown, so isStory has to be tested too, or later
        // slides would get that item's texts.
        if (itemTpl is { } item && !isStory)
        {
            txtTitle.Value = Part(item.titles);
            txtDesc.Value = Part(item.captions);
        }
        else if (tpl is not null)
        {
            txtDesc.Value = Part(tpl.descs);
            txtButton.Value = Part(tpl.buttons);
            for (int i = 0; i < dots.Count; i++) dots[i].Sprite = (i == index ? imgSel : imgDot).Sprite;
        }

        // A short list serves all pages, as its last text is repeated: with 2 keys, page index 3
        // gives Min(3, 1) = 1, the second. An empty list gives no text.
        string Part(string[] keys) => keys.Length == 0 ? "" : UtilsFunc.I18n(keys[Math.Min(index, keys.Length - 1)]);
    }

    // ---- told by a story

    async Task _OnNext()
    {
        // The timer may fire or the player tap again while the reward is awaited; _isPaid then
        // stops a second request.
        if (!inStory || tpl is null || _isPaid) return;
        StopTimer();
        if (pageIndex + 1 < tpl.images.Length)
        {
            SoundManager.Instance.PlayEffect("slide");
            // pageIndex isn't raised here. It changes when the list reports the new slide as
            // centred, and the next call counts from there.
            scrollCtrl.ScrollTo(pageIndex + 1, SPEED);
            StartTimer();
            return;
        }
        _isPaid = true;
        var reward = await Here(moduleNet.SendOnceAsync(new ReqGetStoryReviewReward(tpl.id)));
        // Without a reward there is nothing to look at, and the window closes at once.
        if (reward is not null)
        {
            BagDataManager.Instance.OnMineOutput(reward.AsPlayerDropOut(BagDataManager.IN_A_WINDOW), REWARD_FLIGHT, null);
            await Here(Delay(SEE_REWARD));
        }
        Hide();
    }

    /// <summary>
    /// The template gives the delay in milliseconds, the timer takes seconds. Each slide gets a new
    /// timer, and a tap stops the running one first, so it can't skip the next slide early.
    /// </summary>
    void StartTimer() => timerId = TimerManager.Instance.DelayCallFunc(_ => _OnNext().Forget(), tpl!.delay / 1000f);

    void StopTimer()
    {
        TimerManager.Instance.DestroyTimer(timerId);
        timerId = -1;
    }

    // ---- a picture of the player's own

    async Task _ShowPicture(TplItem item)
    {
        itemTpl = item;
        _ShowPage(0);
        commonIcon.SetTexture();
        // Another item may have been chosen while this one loaded; the comparison with itemTpl
        // drops the late picture.
        if (item.picture is not [var bundle, var asset]
                || await Here(AssetBundleManager.Load<Sprite>(bundle, asset)) is not { } picture || itemTpl != item)
            return;
        float shape = item.logic switch
        {
            QMConfig.ITEM_LOGIC_CAMERA_PICTURE => CAMERA_SHAPE,
            QMConfig.ITEM_LOGIC_PAY_CONTINUITY => CHAIN_SHAPE,
            _ => (float)picture.Texture.Width / picture.Texture.Height
        };
        // Fits the shape, width divided by height, into orgSize. In a space of 800 by 600, a shape
        // of 1.5625 takes the full width and becomes 800 by 512; a square takes the full height
        // and becomes 600 by 600.
        var size = shape >= orgSize.X / orgSize.Y ? orgSize with { Y = orgSize.X / shape } : orgSize with { X = shape * orgSize.Y };
        commonIcon.Node.Rect.Size = size;
        border.Rect.Size = size + new Vector2(FRAME);
        commonIcon.SetTexture(bundle, asset);
    }
}

/// <summary>One picture of a slide show.</summary>
public sealed class Slide : Component
{
    public Picture picture;

    public int Index { get; private set; }

    public void Show(int index, string bundle, string asset)
    {
        // The Centred handler of the window reads this to learn which page it has reached, so it
        // must be set whenever the slide is filled.
        Index = index;
        picture.Focus = default;
        picture.SetTexture(bundle, asset);
    }
}
