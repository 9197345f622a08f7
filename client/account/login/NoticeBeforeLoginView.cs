namespace Town;

/// <summary>Shows news from the makers, one after the other, before the game begins.</summary>
public sealed class NoticeBeforeLoginView : LayoutBase
{
    static readonly Queue<RespCommon.NoticeBerforeLogin> Notices = new();

    public Node btnClose, btnAgree;
    public LoopList listView;

    /// <summary>The setting with the ids of the news items shown last time.</summary>
    const string READ = "notices_read";

    /// <summary>Whether news is about to open.</summary>
    public static bool IsLoading => GUIManager.Instance.IsComing(LayoutType.NoticeBeforeLoginView);

    public static bool IsOpen => ZOZire.moduleView.GetLayout(LayoutType.NoticeBeforeLoginView) is { isShow: true };

    /// <summary>Asks for the news and shows those that the player hasn't seen yet. Newcomers are shown none.</summary>
    public static async Task Fetch(bool isNewcomer = false)
    {
        var reply = await ZOZire.moduleNet.PostsAsync(QMConfig.URLS_NOTICEBERFORELOGIN,
            new { lang = (int)SettingManager.Instance.CurLanguage });
        if (Json.Read<RespGetNoticeBerforeLogin>(reply)?.noticeData is not { Length: > 0 } notices) return;
        string[] read = Json.Read<string[]>(Preferences.GetText(READ)) ?? [];
        Notices.Clear();
        foreach (var notice in notices)
            if (!isNewcomer && (notice.noticeId is null || !read.Contains(notice.noticeId))) Notices.Enqueue(notice);
        Preferences.Set(READ, Json.Write(notices.Select(static notice => notice.noticeId)));
        ShowNext();
    }

    static void ShowNext()
    {
        if (Notices.TryDequeue(out var notice)) Open<NoticeBeforeLoginView>(view => view.SetData(notice));
    }

    public void SetData(RespCommon.NoticeBerforeLogin notice) =>
        listView.Show<UserAgreementItem>(1, (cell, _) => cell.SetData(notice.content ?? "", isTitle: false));

    protected override void OnCreated() => btnAgree.OnTap(CloseByHand);

    protected override void CloseByHand()
    {
        Hide();
        ShowNext();
    }

    public override void OnHide() => EventManager.Instance.PostEvent(EventConfig.USERAGREEMENT_UPDATE);
}
