namespace Town;

// The letter that lies open.
public sealed partial class MailboxView
{
    const int LATE_PARTS_MS = 100;

    public Node obj_mail, btn_return;
    public ScrollArea scroll_content;

    /// <summary>Everything to read, from top to bottom. A letter shows only those parts that it has.
    /// Its gifts stand below, always in sight.</summary>
    public Node content;
    public Node top_pos, txt_time_parent, img_split, btn_nav, vid_content, rewardsRect, btn_claim_bg, btn_claim;
    public Text txt_title, txt_time, txt_summary, txt_content_1, txt_content_2, txt_nav, txt_claim;
    public Image img_content;

    RespMail.Info? _info;

    /// <summary>The letter that opens as soon as it is there; "" once the player has turned to something else.</summary>
    string _wanted = "";

    /// <summary>A picture above the letter. It is kept for the next letter that has the same one.</summary>
    PooledHud? _header;
    string[] _pfb_names = [];
    Action _follow = static () => { };

    public async Task OpenMail(string gId)
    {
        _wanted = gId;
        if (!moduleMail.InfoListContains(gId) && !await moduleMail.GetMailInfoFromServer(gId)) return;
        if (!isShow || _wanted != gId) return;
        scroll_content.Position = Vector2.Zero;
        foreach (var page in (Node[])[toggle_news.obj.Parent!, toggle_letter.obj.Parent!, obj_news, obj_letter.Node]) page.SetActive(false);
        scroll_summary.scrollRect.WasLeft = false; // the letter only hides it
        obj_mail.SetActive(true);
        SetData(moduleMail.GetMailInfoFromCache(gId));
        RefreshLayoutArea();
        await Here(Delay(LATE_PARTS_MS));
        RefreshLayoutArea();
    }

    public void SetData(RespMail.Info? info)
    {
        _info = info;
        if (info is null || WordsOf(info) is not { } words)
        {
            Hide();
            return;
        }
        foreach (var part in content.Children) part.SetActive(false);
        bool hasHeader = words.titlePrefab.Length > 1;
        if (hasHeader) ShowHeader(words.titlePrefab);
        top_pos.SetActive(!hasHeader);
        img_split.SetActive(!hasHeader);
        txt_time_parent.SetActive(hasHeader && info.endTime != 0);
        txt_summary.Align = hasHeader ? Align.Left : Align.Center;
        Write(txt_title, words.title);
        Write(txt_summary, words.outline);
        Write(txt_content_1, words.desc1);
        Write(txt_content_2, words.desc2);
        img_content.Node.Parent!.SetActive(words.descImage.Length > 1);
        img_content.SetTexture(words.descImage);
        vid_content.SetActive(words.descVideo != "");
        vid_content.OnTap(() => Browser.Open(words.descVideo));
        PutAfter(btn_nav, hasHeader ? txt_time_parent : img_content.Node.Parent!);
        ShowLink(words);
        ShowEnclosed(info);
        UpdatePerSecond();
    }

    static void Write(Text text, string key)
    {
        text.Node.SetActive(key != "");
        text.Value = key == "" ? "" : UtilsFunc.I18n(key);
    }

    static void PutAfter(Node part, Node before)
    {
        part.SetAsLast();
        part.SiblingIndex = before.SiblingIndex + 1;
    }

    /// <summary>The words of a letter: those of its row, or what the server has written itself. Only rows can lead to a web page.</summary>
    static TplMail? WordsOf(RespMail.Info info)
    {
        if (info.mailId == "")
            return new()
            {
                title = info.title, outline = info.outline, outlineIcon = info.outlineIcon, titlePrefab = info.titlePrefab,
                buttonText = info.buttonText, goLogicId = info.goLogicId, desc1 = info.desc1, descImage = info.descImage,
                descVideo = info.descVideo, desc2 = info.desc2
            };
        var row = moduleTpl.GetMailTpl(info.mailId);
        if (row is null) Log.Warning($"邮件模板数据不存在！ {info.mailId}");
        return row;
    }

    void ShowHeader(string[] names)
    {
        if (_header is null || !_pfb_names.SequenceEqual(names))
        {
            _header?.Hide();
            _header = new(names[1], names[0]);
            _pfb_names = names;
        }
        _header.Piece?.SetActive(true);
        _header.Show(_ => this.Exists() ? content : null, static piece =>
        {
            piece.SetAsFirst();
            piece.SetActive(true);
        });
    }

    void ShowLink(TplMail words)
    {
        var way = moduleTpl.GetGoLogicTpl(words.goLogicId);
        btn_nav.SetActive(words.goUrl != "" || way is not null);
        txt_nav.Value = words.buttonText == "" ? "" : UtilsFunc.I18n(words.buttonText);
        _follow = words.goUrl != "" ? () => Browser.Open(words.goUrl) : () =>
        {
            Hide();
            moduleItem.GotoWithLogicParams(way);
        };
    }

    void ShowEnclosed(RespMail.Info info)
    {
        int count = info.rewardIds.Length;
        rewardsRect.SetActive(count > 0);
        btn_claim_bg.SetActive(count > 0);
        if (count == 0) return;
        var places = rewardsRect.All<MailboxRewardItem>(inactiveToo: true);
        for (int i = 0; i < places.Count; i++)
        {
            places[i].Node.SetActive(i < count);
            if (i < count) places[i].SetData(new(info.rewardIds[i], info.rewardTypes[i], info.rewardNums[i]));
        }
        ShowClaimed(info.status == RespMail.CLAIMED);
        btn_claim_bg.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.mail.tips.itemclaimed"));
        btn_claim.OnTap(() => Claim(info.gId));
    }

    void ShowClaimed(bool isClaimed)
    {
        btn_claim.SetActive(!isClaimed);
        txt_claim.Value = UtilsFunc.I18n(isClaimed ? "button.received" : "button.receive");
    }

    async Task Claim(string gId)
    {
        QuickTaps.IgnoreTapsBelow(btn_claim); // below it, the envelope says that it is empty
        btn_claim.SetActive(false);
        bool isClaimed = await moduleMail.GetMailAttach([gId]);
        if (isShow && _info?.gId == gId) ShowClaimed(isClaimed);
    }

    public void RefreshLayoutArea() => Layouts.Now(obj_mail);

    /// <summary>Shows the time left. When it is over, the letter's button leads nowhere, but its gifts can still be taken.</summary>
    public override void UpdatePerSecond()
    {
        if (_info is null) return;
        int left = TimeManager.Instance.GetRemainTime(_info.endTime);
        bool isOver = txt_time_parent.ActiveSelf && left <= 0;
        txt_time.Value = isOver ? UtilsFunc.I18n("ui.mail.text.expired") : UtilsFunc.formatH2M2S2Timer(left);
        btn_nav.Get<Image>()?.SetGreyColor(isOver);
        btn_nav.OnTap(isOver ? static () => moduleView.ShowStaticTipsWithId("ui.mail.text.expired") : _follow);
    }
}
