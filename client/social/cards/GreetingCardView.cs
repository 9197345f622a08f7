/*
 * Shows a greeting card, either finished and read-only or as a draft that is filled in part by
 * part. SetData loads one of the two and sets canEdit; Choose marks a part and slides the choices
 * in; Put writes a choice through the indexer to moduleGreetingCard. Redraw then reads the whole
 * card again, so it has to follow each change of a part or of _part. GreetingCardSaveView hands
 * the draft to MakeGreetingCard, and the made event for this card id loads the card anew.
 */
namespace Town;

/// <summary>A greeting card. While it is being written, a tap on a part of it shows what can stand there,
/// and each choice appears on the paper at once.</summary>
public sealed class GreetingCardView : LayoutBase
{
    /// <summary>The parts of a card, in the order in which the player is led through them.</summary>
    const int APPELLATION = 0, FIRST_LINE = 1, LAST_LINE = 3, SENDER = 4, PICTURE = 5, NONE = -1;

    const float SLIDE = 0.5f, LETTER_ASIDE = -600, CHOICES_AWAY = 1500;

    public Node mask, btn_help, btn_save;

    /// <summary>The first closes the choices, the other the card.</summary>
    public Node btn_close, btn_leave;

    /// <summary>The card, and beside it what can be chosen.</summary>
    public Node bg_letter, bg_select;
    public Text obj_title;
    public Image bg, icon;

    public Text lbl_appelation, lbl_sender, lbl_player_name, lbl_time;
    public Text[] lbl_sub_mainContent;
    public Image optional_icon;
    public Node bg_optional;

    /// <summary>A frame around each part while it is being chosen, and a finger where something is still missing.</summary>
    public Node select_appelation, select_sender, select_optional_icon;
    public Node[] select_sub_mainContent, obj_nofilled;

    public Node[] obj_toggle_normal, obj_toggle_select;
    public GridView gv_list_text, gv_list_icon;

    /// <summary>For the finished card: buttons to save it as a picture and to share it.</summary>
    public Node btn_wabei, btn_share, shot_mask;

    string _cardId = "";

    /// <summary>The finished card, or the draft.</summary>
    GreetingCardData _card = new();
    /// <summary>
    /// canEdit holds while there is no finished card; isEditing holds only while the choices are
    /// open beside the draft.
    /// </summary>
    bool canEdit, isEditing;
    /// <summary>
    /// textType is the kind of words listed and also the index of the lit tab; _part is the framed
    /// part, or NONE.
    /// </summary>
    int textType, _part = NONE;

    /// <summary>The line to which the next words go, also after a look at another part.</summary>
    int _line = FIRST_LINE;
    float _choicesAt;
    Snapshot _snapshot;

    public override bool HideMainMenu => true;

    public static void Show(string cardId) => Open<GreetingCardView>(view => view.SetData(cardId));

    [Sample("greeting-card")] static void ShowSample() => Show("3901");

    protected override void OnCreated()
    {
        // The resting place has to be read before Rest moves bg_select to CHOICES_AWAY, because
        // Choose slides it back to this X.
        _choicesAt = bg_select.LocalPosition.X;
        _snapshot = new(shot_mask, btn_wabei, btn_share, btn_help, btn_leave);
        btn_close.LeadsBack(CloseChoices);
        btn_help.OnTap(static () => HelpItemView.Show("ui.greetingcard.help"));
        btn_save.OnTap(() => GreetingCardSaveView.Show(_cardId));
        btn_wabei.OnTap(() => _snapshot.Save("ui.card.saveshot"));
        btn_share.OnTap(_snapshot.Share);
        lbl_appelation.OnTap(() => Choose(APPELLATION));
        lbl_sender.OnTap(() => Choose(SENDER));
        optional_icon.OnTap(() => Choose(PICTURE));
        bg_optional.OnTap(() => Choose(PICTURE));
        for (int i = 0; i < lbl_sub_mainContent.Length; i++)
        {
            // A copy for each pass, since the lambdas would share i. With three lines i ends at 3,
            // and a tap on any line would choose part 4, the sender.
            int part = FIRST_LINE + i;
            lbl_sub_mainContent[i].OnTap(() => Choose(part));
        }
        // The tabs pair up by position. The middle one returns to the line last worked on: with
        // _line at 3 it opens part 3, not part 1.
        foreach (var (tab, part) in obj_toggle_normal.Zip([APPELLATION, FIRST_LINE, SENDER]))
            tab.OnTap(() => Choose(IsLine(part) ? _line : part));
    }

    public override void OnShow() => Listen(moduleGreetingCard, ModuleGreetingCard.EVENT_GREETING_CARD_MAKE, (_, args) =>
    {
        if (args is [string cardId] && cardId == _cardId) SetData(cardId);
    });

    public override void OnHide()
    {
        Rest();
        _snapshot.Rest();
    }

    void SetData(string cardId)
    {
        _cardId = cardId;
        // Clears _part and isEditing before the Redraw below, so that a card opened anew has no
        // frame and does not fill the lists of choices.
        Rest();
        var row = moduleTpl.GetGreetingCard(cardId);
        var made = moduleGreetingCard.GetGreetingCardDataByCardId(cardId);
        canEdit = made is null;
        _card = made ?? moduleGreetingCard.DraftOf(cardId);
        _line = FIRST_LINE;
        // The host's name belongs only on a finished card seen during a visit; otherwise the
        // player's own name is written.
        bool isVisit = moduleOtherUser.Viewing && !canEdit;
        bg.SetTexture(row?.bg);
        icon.SetTexture(row?.icon);
        obj_title.Node.SetActive(canEdit);
        obj_title.Value = row is null ? "" : UtilsFunc.I18n(row.nameId);
        lbl_player_name.Value = (isVisit ? moduleOtherUser.account?.name : PlayerDataManager.Instance.Player?.UserName) ?? "";
        lbl_time.Value = UtilsFunc.GetDateStringForCurLang(canEdit ? Now : _card.time, "d");
        btn_wabei.SetActive(!canEdit && !isVisit);
        btn_share.SetActive(!canEdit && !isVisit);
        Redraw();
    }

    /// <summary>Puts the card in the middle, with nothing beside it.</summary>
    void Rest()
    {
        // A slide still under way would carry the nodes off again after they are placed here.
        foreach (var moved in (Node[])[bg_letter, bg_select]) Tweens.Kill(moved);
        bg_letter.SetLocalX(0);
        bg_select.SetLocalX(CHOICES_AWAY);
        bg_select.SetActive(false);
        isEditing = false;
        _part = NONE;
    }

    // ---- parts

    string this[int part]
    {
        // Reads come from _card, while writes go to moduleGreetingCard. A choice therefore shows
        // up in Redraw only as long as those setters change the very object that DraftOf returned.
        get => part switch
        {
            APPELLATION => _card.appellation,
            1 => _card.mainContent1,
            2 => _card.mainContent2,
            3 => _card.mainContent3,
            SENDER => _card.sender,
            _ => _card.optionalIcon
        };
        set
        {
            bool isRemoved = value == "";
            switch (part)
            {
                case APPELLATION: moduleGreetingCard.SetLastAppelationId(_cardId, value, isRemoved); break;
                case SENDER: moduleGreetingCard.SetLastSenderId(_cardId, value, isRemoved); break;
                // A picture travels as two strings joined by a bar, so "a|b" is stored as the pair
                // a and b.
                case PICTURE: moduleGreetingCard.SetLastOptionalIcon(_cardId, value.Split('|'), isRemoved); break;
                // Lines are counted from 0 in the module: parts 1 to 3 become 0 to 2.
                default: moduleGreetingCard.SetLastMainContentId(_cardId, value, part - FIRST_LINE, isRemoved); break;
            }
        }
    }

    static bool IsLine(int part) => part is >= FIRST_LINE and <= LAST_LINE;

    /// <summary>
    /// NONE has to be given as the default, because the usual 0 would name the appellation as
    /// missing on a full card.
    /// </summary>
    int FirstGap => Enumerable.Range(APPELLATION, PICTURE + 1).FirstOrDefault(part => this[part] == "", NONE);

    void Redraw()
    {
        Write(lbl_appelation, APPELLATION);
        for (int i = 0; i < lbl_sub_mainContent.Length; i++) Write(lbl_sub_mainContent[i], FIRST_LINE + i);
        Write(lbl_sender, SENDER);
        bg_optional.SetActive(this[PICTURE] == "");
        optional_icon.SetTexture(this[PICTURE].AsPicture());
        // Indexed by part number below, so the order must follow the constants, and exactly three
        // line frames are needed to put the sender at 4 and the picture at 5.
        Node[] frames = [select_appelation, .. select_sub_mainContent, select_sender, select_optional_icon];
        // A finished card has no gap to point at, even if one of its parts is empty.
        int gap = canEdit ? FirstGap : NONE;
        bool isFilling = _part != NONE && this[_part] == ""; // then no finger points elsewhere
        for (int part = APPELLATION; part <= PICTURE; part++)
        {
            frames[part].SetActive(part == _part);
            obj_nofilled[part].SetActive(part == gap && !isFilling);
        }
        btn_save.SetActive(canEdit && gap == NONE);
        // The lists are filled again so that their marks follow the card.
        if (isEditing) ShowChoices();
    }

    void Write(Text text, int part) => text.Value = this[part] == "" ? "" : UtilsFunc.I18n(this[part]);

    // ---- choices

    void Choose(int part)
    {
        if (!canEdit) return;
        _part = part;
        if (IsLine(part)) _line = part;
        // A picture has no kind of words, so the list and tab stay as they were.
        textType = part switch
        {
            APPELLATION => QMConfig.GREETINGCARD_LANGUAGE_TYPE_APPELLATION,
            SENDER => QMConfig.GREETINGCARD_LANGUAGE_TYPE_SENDER,
            PICTURE => textType,
            _ => QMConfig.GREETINGCARD_LANGUAGE_TYPE_MAINCONTENT
        };
        // The slide runs only on opening; going from part to part just moves the frame and changes
        // the list.
        if (!isEditing)
        {
            isEditing = true;
            bg_select.SetActive(true);
            bg_letter.LocalMoveX(LETTER_ASIDE, SLIDE).SetEase(Ease.OutQuad);
            bg_select.LocalMoveX(_choicesAt, SLIDE).SetEase(Ease.OutQuad);
        }
        Redraw();
    }

    void CloseChoices()
    {
        if (!isEditing) return;
        isEditing = false;
        _part = NONE;
        bg_letter.LocalMoveX(0, SLIDE).SetEase(Ease.OutQuad);
        // isEditing is read when the slide ends, not when it starts, so choices reopened in the
        // meantime are not switched off.
        bg_select.LocalMoveX(CHOICES_AWAY, SLIDE).SetEase(Ease.InQuad).OnEnd(() => bg_select.SetActive(isEditing));
        Redraw();
    }

    /// <summary>Shows what can be chosen. The cells can't remember it: they get other entries as soon as the list moves.</summary>
    void ShowChoices()
    {
        for (int i = 0; i < obj_toggle_normal.Length; i++)
        {
            // The QMConfig types serve as indices here and must match the order of the tabs.
            obj_toggle_normal[i].SetActive(i != textType);
            obj_toggle_select[i].SetActive(i == textType);
        }
        string[] words = ModuleGreetingCard.GetLanIdByType(_cardId, textType),
            pictures = moduleTpl.GetGreetingCard(_cardId)?.optionalIconList ?? [];
        gv_list_text.Show<GreetingCardTextItem>(words.Length,
            (cell, i) => cell.SetData(words[i], PartOf(words[i]) != NONE, () => PutWords(words[i])));
        // The icon list holds pairs: cell 1 takes entries 2 and 3. Halving drops an odd entry at
        // the end.
        gv_list_icon.Show<GreetingCardIconItem>(pictures.Length / 2, (cell, i) =>
        {
            string picture = $"{pictures[2 * i]}|{pictures[2 * i + 1]}";
            cell.SetData(picture, picture == this[PICTURE], () => Put(PICTURE, picture));
        });
    }

    /// <summary>Where on the card those words stand.</summary>
    int PartOf(string words) => textType switch
    {
        QMConfig.GREETINGCARD_LANGUAGE_TYPE_APPELLATION => this[APPELLATION] == words ? APPELLATION : NONE,
        QMConfig.GREETINGCARD_LANGUAGE_TYPE_SENDER => this[SENDER] == words ? SENDER : NONE,
        _ => Enumerable.Range(FIRST_LINE, LAST_LINE).FirstOrDefault(line => this[line] == words, NONE)
    };

    void PutWords(string words)
    {
        int part = PartOf(words);
        if (part == NONE) part = textType switch
        {
            QMConfig.GREETINGCARD_LANGUAGE_TYPE_APPELLATION => APPELLATION,
            QMConfig.GREETINGCARD_LANGUAGE_TYPE_SENDER => SENDER,
            _ => _line
        };
        Put(part, words);
    }

    /// <summary>Puts a choice on the card, or takes it off if it is there already.</summary>
    void Put(int part, string choice)
    {
        // _line does not move on after a choice, so a second choice of words replaces the first on
        // the same line.
        this[part] = this[part] == choice ? "" : choice;
        if (IsLine(part)) _line = part;
        // Keeps the frame on a part that was just emptied; Redraw then sees it as being filled and
        // shows no finger.
        _part = part;
        Redraw();
    }
}

/// <summary>Words to choose.</summary>
public sealed class GreetingCardTextItem : Component
{
    public Node bg_normal, bg_select;
    public Text lbl_normal_text;

    /// <summary>
    /// A cell is reused for other entries, so words, mark and action are all set together.
    /// </summary>
    public void SetData(string id, bool isOn, Action choose)
    {
        lbl_normal_text.Value = UtilsFunc.I18n(id);
        bg_select.SetActive(isOn);
        bg_normal.OnTap(choose);
    }
}

/// <summary>A picture to glue in.</summary>
public sealed class GreetingCardIconItem : Component
{
    public Image icon;
    public Node obj_select;

    public void SetData(string picture, bool isOn, Action choose)
    {
        icon.SetTexture(picture.AsPicture());
        obj_select.SetActive(isOn);
        icon.OnTap(choose);
    }
}

/// <summary>Asks once more before the card is sealed, as it can't be changed after that.</summary>
public sealed class GreetingCardSaveView : LayoutBase
{
    public Node mask, btn_close, btn_cancle, btn_certain;

    public static void Show(string cardId) => Open<GreetingCardSaveView>(view => view.SetData(cardId), about: cardId);

    [Sample("greeting-seal")] static void ShowSample() => Show("3901");

    public override void OnShow() => btn_cancle.OnTap(Hide);

    void SetData(string cardId) => btn_certain.OnTap(() =>
    {
        // The draft is read at the tap, not when the window opens. The picture's pair is joined
        // with a bar again, the form in which the view compares it.
        return HideAfter(moduleGreetingCard.MakeGreetingCard(cardId, moduleGreetingCard.GetLastAppelationId(cardId),
            moduleGreetingCard.GetLastMainContentId(cardId) ?? [], moduleGreetingCard.GetLastSenderId(cardId),
            string.Join('|', moduleGreetingCard.GetLastOptionalIcon(cardId) ?? [])));
    });
}
