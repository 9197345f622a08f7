/*
 * Shows a memoir as an open book, two pages at a time. SetData works out both ends of the flight,
 * sorts the pages, fills the first spread and starts FlyIn; FlyAway is the way out and calls the
 * hide step when the fade is over. Buttons and swipes meet in DoFlipAnim, which fills the pages
 * and lets pageContainer move the leaf until OnFlipEnd settles the new spread. Refresh does the
 * filling, guided by pageContainer.currentPage and _is_anim.
 */
namespace Town;

/// <summary>
/// A memoir, which is a small handmade book. It grows out of its item, the player turns its leaves, and it flies back into the bag.
/// </summary>
public sealed class MemoirView : LayoutBase, IKeptFromStories, IBeginDrag, IEndDrag
{
    const int PAGES = 2;
    const float SMALL = 0.1f;
    const string BOOK = "claim_item";

    public Node root, btnPrev, btnNext, flip_mask, bagPos;

    /// <summary>The darkness around it.</summary>
    public Node mask;
    public PageContainer pageContainer;
    public float fade_in_time = 0.35f, fade_out_time = 0.3f;

    List<TplMemoir> pageContent = [];

    /// <summary>The number of double pages.</summary>
    int max_page;
    /// <summary>
    /// Set from the start of a turn to OnFlipEnd. It bars a second turn and makes Refresh fill four
    /// pages instead of two.
    /// </summary>
    bool _is_anim;
    float _start_pos_x;
    Vector3 _inPos, _outPos;

    MemoirContentRootItem page_left => Page(pageContainer.LeftNext);
    MemoirContentRootItem page_right => Page(pageContainer.RightNext);

    /// <summary>The two sides of the leaf that turns: the right page, and what is written behind it.</summary>
    MemoirContentRootItem page_effect_left => Page(pageContainer.Left);
    MemoirContentRootItem page_effect_right => Page(pageContainer.Right);

    public override bool HideMainMenu => true;

    static MemoirContentRootItem Page(Node node) => node.Get<MemoirContentRootItem>()!;

    /// <param name="inPos">Where it comes from.</param>
    /// <param name="outPos">Where it goes; by default into the bag.</param>
    /// <param name="posFromUI">Whether these are places of the interface, not of the map.</param>
    public static void Show(string libId, Vector3 inPos = default, Vector3 outPos = default, bool posFromUI = true) =>
        Open<MemoirView>(view => view.SetData(libId, inPos, outPos, posFromUI));

    public override void OnShow()
    {
        btnPrev.OnTap(() => DoFlipAnim(next: false));
        btnNext.OnTap(() => DoFlipAnim(next: true));
        before_hide_func = FlyAway;
        _is_anim = false;
        flip_mask.SetActive(false);
        root.LocalScale = Vector3.Zero;
        mask.GetOrAdd<AlphaGroup>().Alpha = 0;
        pageContainer.getPageCountHandler = () => max_page;
        pageContainer.OnFlipEnd = OnFlipEnd;
    }

    public override void OnHide()
    {
        bool isAwaited = !StoryDataManager.Instance.IsCurrentStoryPlaying() && !moduleView.isReconnect && moduleMap.curMapId != "";
        if (isAwaited) StoryDataManager.Instance.CheckEnterMapTriggered(moduleMap.curMapId.ToInt());
    }

    public void SetData(string libId, Vector3 inPos, Vector3 outPos, bool posFromUI)
    {
        var gui = GUIManager.Instance;
        _inPos = posFromUI ? gui.ugui_cache_root!.ToLocal(inPos) : gui.World2UIPostion(inPos);
        // Zero means "not given" here, and the bag becomes the goal; a zero inPos is converted
        // like any other place.
        _outPos = outPos == default ? Node.ToLocal(bagPos.Position)
            : posFromUI ? gui.ugui_cache_root!.ToLocal(outPos)
            : gui.World2UIPostion(outPos);
        pageContent = [.. (moduleTpl.GetMemoirTplsByLibId(libId) ?? []).OrderBy(static page => page.pageIndex)];
        // Rounds up: five pages make three spreads, the last with an empty right side.
        max_page = (pageContent.Count + 1) / PAGES;
        pageContainer.currentPage = 0;
        Refresh();
        FlyIn();
    }

    // ---- how it comes and goes

    void FlyIn()
    {
        SoundManager.Instance.PlayEffect(BOOK);
        Tweens.Kill(root);
        root.LocalPosition = _inPos;
        root.LocalScale = new(SMALL);
        root.LocalMove(Vector3.Zero, fade_in_time).SetEase(Ease.OutCubic);
        root.Scale(1, fade_in_time).SetEase(Ease.OutBack);
        Dim(1, fade_in_time);
    }

    void FlyAway(Action hide)
    {
        SoundManager.Instance.PlayEffect(BOOK);
        Tweens.Kill(root);
        root.LocalPosition = Vector3.Zero;
        root.LocalMove(_outPos, fade_out_time).SetEase(Ease.InCubic);
        root.Scale(0, fade_out_time).SetEase(Ease.InCubic);
        // The flight, the shrinking and the fade all last fade_out_time, so hide waits for the
        // whole exit.
        Dim(0, fade_out_time).OnEnd(hide);
    }

    Tween Dim(float alpha, float seconds)
    {
        var dark = mask.GetOrAdd<AlphaGroup>();
        Tweens.Kill(dark);
        return dark.Fade(alpha, seconds);
    }

    // ---- pages

    void Refresh()
    {
        int spread = pageContainer.currentPage;
        btnPrev.SetActive(spread > 0);
        btnNext.SetActive(spread < max_page - 1);
        pageContainer.LeftNext.LeadsTo(btnPrev);
        pageContainer.RightNext.LeadsTo(btnNext);
        page_left.SetData(ContentOf(0), isLeft: true);
        // A turn involves two spreads, and currentPage is then the lower one. Between spreads 1
        // and 2, places 2 to 5 go to the left page, the front and back of the leaf, and the right
        // page.
        if (_is_anim)
        {
            page_effect_left.SetData(ContentOf(1), isLeft: false);
            page_effect_right.SetData(ContentOf(2), isLeft: true);
        }
        page_right.SetData(ContentOf(_is_anim ? 3 : 1), isLeft: false);

        // Null past the last page, for which the item shows a pressed leaf.
        string[]? ContentOf(int page) => pageContent.ElementAtOrDefault(spread * PAGES + page)?.contentIds;
    }

    void DoFlipAnim(bool next)
    {
        int spread = pageContainer.currentPage;
        // Swipes get here even where a button is hidden, so the ends are checked again.
        if (_is_anim || (next ? spread + 1 >= max_page : spread == 0)) return;
        SoundManager.Instance.PlayEffect("layout_open_close");
        SoundManager.Instance.PlayEffect("page");
        _is_anim = true;
        flip_mask.SetActive(true);
        _next = next ? spread + 1 : spread - 1;
        // Going back, the lower spread is the goal, so it counts at once; going forward,
        // currentPage waits for OnFlipEnd.
        if (!next) pageContainer.currentPage = _next;
        Refresh();
        if (next) pageContainer.FlipRightPage();
        else pageContainer.FlipLeftPage();
    }

    /// <summary>The pages that will lie open when the leaf has turned.</summary>
    int _next;

    void OnFlipEnd()
    {
        pageContainer.currentPage = _next;
        // Must be cleared before Refresh, or the right side would get the spread's fourth page
        // instead of its second.
        _is_anim = false;
        flip_mask.SetActive(false);
        Refresh();
    }

    public void OnBeginDrag(PointerEvent it) => _start_pos_x = it.PressPosition.X;

    /// <summary>Turns the page on which a swipe has begun.</summary>
    public void OnEndDrag(PointerEvent it)
    {
        int threshold = Screen.Width / 40, half = Screen.Width / 2;
        float way = _start_pos_x - it.Position.X;
        // On a screen 1920 wide the threshold is 48 and the middle 960: a swipe from 1500 to 1400
        // goes 100 to the left and turns the right page. The same move begun at 800 does nothing.
        if (way > threshold && _start_pos_x > half) DoFlipAnim(next: true);
        else if (way < -threshold && _start_pos_x < half) DoFlipAnim(next: false);
    }
}
