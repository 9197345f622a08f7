/*
 * Shows the diary as a book of two-page spreads, in two parts that share one set of page state.
 * Opening it, changing tabs or a new list from moduleStory runs _RefreshShowData, which rebuilds
 * the id lists and picks the spread, then _RefreshDiaryContent, which draws it; turning a page
 * needs only the latter. Drawing also gathers the unread entries on view, strikes them from the
 * local list and reports them to moduleStory. An entry whose picture is late stays unread until
 * its spread is drawn again.
 */
namespace Town;

public enum DiaryDisplayType { Story = 1, Character }

/// <summary>The diary (the lamplighter's log): the pages of a bedtime story in one part, the people of the town in the other.
/// It opens at the earliest unread page, and a page that is shown with its picture counts as read.</summary>
public sealed class DiaryView : LayoutBase, IKeptFromStories
{
    const int SPREAD = 2;

    public Node CloseBtn, TabStoryBtn, TabStorySelected, TabStoryTips, TabCharacterBtn, TabCharacterSelected,
        TabCharacterTips, LeftBtn, RightBtn;
    public Text PageText;
    public DiaryStoryItem LeftStoryItem, RightStoryItem;
    public DiaryCharacterBaseInfoItem LeftChaBaseInfoItem;
    public DiaryCharacterStoryItem[] RightChaStoryItemList;

    /// <summary>The open part. The log opens there again.</summary>
    DiaryDisplayType _curType = DiaryDisplayType.Story;

    /// <summary>The ids of the pages, or of the people.</summary>
    List<string> _curShowIdList = [];
    /// <summary>
    /// Counted in pages, so each person adds two: ten people make 20.
    /// </summary>
    int _curPageTotalCount;

    /// <summary>The number of the right-hand page, from 1.</summary>
    int _curPageIndex;
    HashSet<string> _unlockIdList = [];
    List<string> _newIdList = [];

    public static void ShowDiary() => Open<DiaryView>(static view => view.ShowView());

    public void ShowView() => _SetContentModel(_curType, force: true);

    public override void OnShow()
    {
        TabStoryBtn.OnTap(() => _SetContentModel(DiaryDisplayType.Story, force: false));
        TabCharacterBtn.OnTap(() => _SetContentModel(DiaryDisplayType.Character, force: false));
        LeftBtn.OnTap(() => Turn(Math.Max(SPREAD, _curPageIndex - SPREAD)));
        // The last stop is the total even if that is odd: of five pages, stop 5 shows the fourth
        // and fifth.
        RightBtn.OnTap(() => Turn(Math.Min(_curPageTotalCount, _curPageIndex + SPREAD)));
        Listen(moduleStory, ModuleStory.EVENT_DIARY_LIST_INIT, _RefreshView);
    }

    void _SetContentModel(DiaryDisplayType type, bool force)
    {
        // ShowView has to force this, since the open part is already the one it asks for.
        if (!force && type == _curType) return;
        if (!force) SoundManager.Instance.PlayEffect("page");
        _curType = type;
        _RefreshView();
    }

    void _RefreshView()
    {
        TabStorySelected.SetActive(_curType == DiaryDisplayType.Story);
        TabCharacterSelected.SetActive(_curType == DiaryDisplayType.Character);
        _RefreshShowData();
        _RefreshDiaryContent();
    }

    void Turn(int page)
    {
        SoundManager.Instance.PlayEffect("page");
        _curPageIndex = page;
        _RefreshDiaryContent();
    }

    void _RefreshShowData()
    {
        _newIdList = [.. moduleStory.GetDiaryNewIdList().OrderBy(static id => Row(id)?.index ?? 0)];
        _unlockIdList = [.. moduleStory.GetDiaryUnlockIdList()];
        bool isStory = _curType == DiaryDisplayType.Story;
        _curShowIdList = isStory ? moduleStory.GetStoryDiaryIdList() : moduleStory.GetDiaryNpcList();
        _curPageTotalCount = isStory ? _curShowIdList.Count : _curShowIdList.Count * SPREAD;
        // The first unread entry of the open part decides where the book opens; a note leads to
        // its person. IndexOf gives -1 for an id that isn't listed, which ends up as the first
        // spread.
        int unread = _newIdList.Select(Row).FirstOrDefault(row => row is not null && IsStoryPage(row) == isStory) is { } row
            ? _curShowIdList.IndexOf(isStory ? row.id : row.npcId)
            : 0;
        // Story place 5 lies on spread 5 / 2 = 2, so the right-hand page is 2 * 2 + 2 = 6; the
        // person at place 3 gets page 8. An empty part gives 0.
        int spread = isStory ? unread / SPREAD : unread;
        _curPageIndex = Math.Min(_curPageTotalCount, Math.Max(0, spread) * SPREAD + SPREAD);
    }

    void _RefreshDiaryContent()
    {
        PageText.Value = $"{_curPageIndex}/{_curPageTotalCount}";
        LeftBtn.SetActive(_curPageIndex > SPREAD);
        RightBtn.SetActive(_curPageIndex < _curPageTotalCount);
        // Taken before this spread is struck off, so a tab keeps its badge while its last unread
        // page is first shown.
        var news = _newIdList.Select(Row).OfType<TplDiary>().ToLookup(IsStoryPage);
        TabStoryTips.SetActive(news.Contains(true));
        TabCharacterTips.SetActive(news.Contains(false));

        var read = new List<string>();
        bool isStory = _curType == DiaryDisplayType.Story;
        int left = Math.Max(0, _curPageIndex - SPREAD); // a book of one page begins with it
        Show(LeftStoryItem, isStory ? Row(_curShowIdList.ElementAtOrDefault(left)) : null, read);
        Show(RightStoryItem, isStory ? Row(_curShowIdList.ElementAtOrDefault(left + 1)) : null, read);

        string? npc = isStory ? null : _curShowIdList.ElementAtOrDefault(_curPageIndex / SPREAD - 1);
        Show(LeftChaBaseInfoItem, npc is null ? null : moduleStory.GetNPCBaseInfoDiaryTpl(npc), read);
        var notes = npc is null ? null : moduleStory.GetNpcStoryDiaryTplList(npc);
        for (int i = 0; i < RightChaStoryItemList.Length; i++) Show(RightChaStoryItemList[i], notes?.ElementAtOrDefault(i), read);

        if (read.Count == 0) return;
        // SetReadDiary only sends a request, so without this step turning back could show the sign
        // and send the ids again.
        _newIdList.RemoveAll(read.Contains);
        moduleStory.SetReadDiary([.. read]);
    }

    void Show(DiaryItem item, TplDiary? row, List<string> read)
    {
        bool isNew = row is not null && _newIdList.Contains(row.id);
        item.ShowData(row, unlock: row is not null && _unlockIdList.Contains(row.id), isNew);
        if (!isNew) return;
        if (DiaryItem.IsLate(row!)) ShowAgain(row!.image[0], _curPageIndex).Forget();
        else read.Add(row!.id);
    }

    /// <summary>A page only counts as read once its picture is there.</summary>
    async Task ShowAgain(string bundle, int page)
    {
        await Here(MissingBundles.UntilPacked(default, [bundle]));
        // Nothing to do if the reader has turned on. Otherwise the new drawing finds the picture
        // there and lets Show count the entry as read.
        if (_curPageIndex == page) _RefreshDiaryContent();
    }

    static TplDiary? Row(string? id) => id is null ? null : moduleTpl.GetDiaryTpl(id);

    static bool IsStoryPage(TplDiary row) => row.type == QMConfig.DIARY_TYPE_STORY;
}
