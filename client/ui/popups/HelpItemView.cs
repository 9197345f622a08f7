using System.Collections;

namespace Town;

/// <summary>Somebody leans in and explains: pages to turn, with words, pictures or a list.</summary>
public sealed class HelpItemView : RaisableBox
{
    /// <summary>The help to which the settings and the title screen lead.</summary>
    public const string FIRST = "help.first";

    public Node mask, btn_left, btn_right;

    /// <summary>Leads to the support, for players who haven't found their answer. It isn't there before they have signed in.</summary>
    public Node btn_write;

    /// <summary>Dots and arrows; a single page has none.</summary>
    public Node obj_page;
    public Node[] page_item, page_item_select;

    /// <summary>The paper, and the two small bubbles that lead to it from the speaker.</summary>
    public Node obj_itemData, bg_little, bg_middle;
    public Node obj_actor;
    public Image default_actor, actor_icon;
    public GridView gv_list;
    public HelpVideoPlayer help_video;

    TplHelpItem[] _helpList = [];
    int pageNum;

    /// <param name="buildId">A building may have a help of its own.</param>
    public static void Show(string helpId, string buildId = "")
    {
        if (moduleTpl.GetMapBuildingParamTpl(buildId)?.helpId is { Length: > 0 } own) helpId = own;
        if (moduleTpl.GetHelpItemList(helpId) is { Length: > 0 } pages) Open<HelpItemView>(view => view.SetData(pages));
        else
        {
            Log.Warning($"there is no help {helpId}");
            moduleView.ShowStaticTipsWithId("ui.help.missing");
        }
    }

    public override void OnShow()
    {
        base.OnShow();
        btn_left.OnTap(() => Turn(pageNum - 1));
        btn_right.OnTap(() => Turn(pageNum + 1));
        btn_write.OnTap(() =>
        {
            Hide();
            PlatformManager.Instance.PlatformSDK.ShowSupport(true);
        });
        gv_list.getItemCountHandler = () => _helpList.Length;
        gv_list.updateItemHandler = (cell, row, col) =>
        {
            int index = gv_list.RowColToIndex(row, col);
            cell.Get<HelpItem>()?.SetData(_helpList[index], help_video);
        };
        gv_list.onEndDragCenter = Refresh;
    }

    public override void OnHide()
    {
        base.OnHide();
        help_video.Hide();
        Rest();
    }

    void SetData(TplHelpItem[] pages)
    {
        _helpList = pages;
        if (moduleView.GetLayout(LayoutType.SwitchSceneView) is not null) BringTop(); // asked for on the way to another map
        obj_page.SetActive(pages.Length > 1);
        btn_write.SetActive(pages[0].viewId == FIRST && !isTop && !moduleView.IsOnTitle);
        for (int i = 0; i < page_item.Length; i++) page_item[i].SetActive(i < pages.Length);
        bool isOwn = pages[0].npcIcon.Length > 1;
        default_actor.Node.SetActive(!isOwn);
        actor_icon.Node.SetActive(isOwn);
        if (isOwn) actor_icon.SetTexture(pages[0].npcIcon);
        actor_icon.Node.Rect.AnchoredPosition = pages[0].npcIconPos is [var x, var y] ? new(x, y) : default;
        Refresh(0); // not where the last help was left
        StopAllRoutines();
        Rest();
        StartRoutine(Intro());
    }

    void Rest() => Explainer.Rest(obj_actor, bg_little, bg_middle, obj_itemData);

    IEnumerator Intro()
    {
        gv_list.SetEnabled(false);
        yield return Explainer.LeanIn(obj_actor, bg_little, bg_middle, obj_itemData);
        yield return Wait.Seconds(0.1f);
        gv_list.ReloadData();
        gv_list.ResetPosition();
        gv_list.SetEnabled(true);
        Refresh(0);
    }

    void Turn(int page)
    {
        if (page < 0 || page >= _helpList.Length) return;
        gv_list.MoveToItemPos(page, tween: true);
        Refresh(page);
    }

    void Refresh(int page)
    {
        pageNum = page;
        btn_left.GetOrAdd<AlphaGroup>().Alpha = page > 0 ? 1 : 0; // unseen, but in its place, so that the other doesn't move
        btn_right.GetOrAdd<AlphaGroup>().Alpha = page < _helpList.Length - 1 ? 1 : 0;
        for (int i = 0; i < page_item_select.Length; i++) page_item_select[i].SetActive(i == page);
        if (_helpList[page].videoUrl is { Length: > 0 } film) help_video.Preload(film);
    }
}

/// <summary>One page of a help window.</summary>
public sealed class HelpItem : Component
{
    const int TEXT = QMConfig.HELP_PAGE_TYPE_TEXT, PICTURES = QMConfig.HELP_PAGE_TYPE_PICTURE, LIST = QMConfig.HELP_PAGE_TYPE_LIST;

    public Node obj_text, obj_pic, obj_list;
    public Text lblDesc, lbl_pic_txt, lbl_list_txt;

    /// <summary>Pictures with arrows between them; some can be played.</summary>
    public Image[] icons;
    public Node[] obj_icons, arrowss, btn_video;

    public Node[] list_items;
    public Image[] list_icons;
    public Text[] list_descs;

    public void SetData(TplHelpItem tpl, HelpVideoPlayer film)
    {
        obj_text.SetActive(tpl.pageType == TEXT);
        obj_pic.SetActive(tpl.pageType == PICTURES);
        obj_list.SetActive(tpl.pageType == LIST);
        foreach (var words in (Text[])[lblDesc, lbl_pic_txt, lbl_list_txt]) words.Value = UtilsFunc.I18n(tpl.descId);
        for (int i = 0; i < icons.Length; i++)
        {
            bool isShown = 2 * i + 1 < tpl.icons.Length;
            obj_icons[i].SetActive(isShown);
            if (isShown) icons[i].SetTexture(tpl.icons[2 * i], tpl.icons[2 * i + 1]);
            if (i > 0) arrowss[i - 1].SetActive(isShown);
            btn_video[i].SetActive(i < tpl.video.Length && tpl.video[i] != 0);
            btn_video[i].OnTap(() =>
            {
                if (film.preloaded)
                {
                    film.Show();
                    return;
                }
                film.Preload(tpl.videoUrl);
                moduleView.ShowStaticTipsWithId("ui.help.loading", HUDController.NEWS);
            });
        }
        for (int i = 0; i < list_items.Length; i++)
        {
            bool isShown = 2 * i + 1 < tpl.listIcons.Length && i < tpl.listDescs.Length;
            list_items[i].SetActive(isShown);
            if (!isShown) continue;
            list_icons[i].SetTexture(tpl.listIcons[2 * i], tpl.listIcons[2 * i + 1]);
            list_descs[i].Value = UtilsFunc.I18n(tpl.listDescs[i]);
        }
    }
}

/// <summary>Shows a short film over the whole screen, again and again until a tap. The close button appears after the first time.</summary>
public sealed class HelpVideoPlayer : Component
{
    public Node buttonClose, mask;
    public RawImage videoImage;

    string _url = "";
    Task _fetching = Task.CompletedTask;

    /// <summary>Whether the film can be played.</summary>
    public bool preloaded => Player.IsPrepared;

    VideoPlayer Player
    {
        get
        {
            if (field is not null) return field;
            field = Node.GetOrAdd<VideoPlayer>();
            field.Screen = videoImage;
            videoImage.Color = RawImageHelper.Normal_color; // without a picture it is clear
            field.FrameReady += () => mask.SetActive(field.IsPlaying);
            field.Ended += Repeat;
            return field;
        }
    }

    /// <summary>Loads a film. One that couldn't be loaded is tried again.</summary>
    /// <param name="url">An address, or a file of the game's content.</param>
    public void Preload(string url)
    {
        if (url == _url && (preloaded || !_fetching.IsCompleted)) return;
        _url = url;
        if (!url.Contains("://", StringComparison.Ordinal)) url = FileManager.Instance.Find(url);
        if (url != "") (_fetching = Player.Prepare(url)).Forget();
    }

    public void Show()
    {
        buttonClose.SetActive(false);
        buttonClose.OnTap(Hide);
        mask.OnTap(Hide);
        Player.Time = 0;
        Player.Play();
    }

    public void Hide()
    {
        Player.Pause();
        mask.SetActive(false);
    }

    void Repeat()
    {
        buttonClose.SetActive(true);
        Player.Time = 0;
        Player.Play();
    }
}
