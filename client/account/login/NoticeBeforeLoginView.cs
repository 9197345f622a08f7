/*
 * Posts the current language to the notice addresses, queues the notices from the reply and opens
 * the view for the first one. CloseByHand hides the view and takes the next notice from the static
 * queue, so they appear one at a time in the order of the reply. Once the queue is empty, nothing
 * more opens.
 */
namespace Town;

/// <summary>Shows news from the makers, one after the other, before the game begins.</summary>
public sealed class NoticeBeforeLoginView : LayoutBase
{
    static readonly Queue<RespCommon.NoticeBerforeLogin> Notices = new();

    public Node btnClose, btnAgree;
    public LoopList listView;

    /// <summary>Whether news is about to open.</summary>
    public static bool IsLoading => GUIManager.Instance.IsComing(LayoutType.NoticeBeforeLoginView);

    public static bool IsOpen => moduleView.GetLayout(LayoutType.NoticeBeforeLoginView) is { isShow: true };

    /// <summary>Asks for the news and shows all that there is.</summary>
    public static async Task Fetch()
    {
        var reply = await moduleNet.PostsAsync(QMConfig.URLS_NOTICEBERFORELOGIN, new { lang = (int)SettingManager.Instance.CurLanguage });
        if (Json.Read<RespGetNoticeBerforeLogin>(reply)?.noticeData is not { Length: > 0 } notices) return;
        // Reached only with at least one new notice, so a failed or empty reply leaves the queue
        // as it was.
        Notices.Clear();
        foreach (var notice in notices) Notices.Enqueue(notice);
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
