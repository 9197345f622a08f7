/*
 * Lets the player build a note from a sentence and a word and hang it on a board. SetData starts
 * from the note that hangs there and fills the lists; taps on their cells go to SetContent, which
 * sets _sentence or _word and calls Redraw. SetSelect switches between the two tabs, and
 * SelectWordType exchanges _wordList. Save checks the choice and hands the two ids to
 * moduleMsgBoard.
 */
namespace Town;

/// <summary>Puts a note together: first a sentence, then the word for its gap. It begins with the note that hangs there.</summary>
public sealed class MsgBoardEditView : LayoutBase
{
    public Node mask, btn_close, btn_save;

    /// <summary>The note as it will hang there, and what stands there before anything was chosen.</summary>
    public Text lbl_content;
    public Node obj_centent_desc;

    public ToggleTag btn_sentence, btn_word;
    public GridView gv_sentence, gv_word;
    public Node obj_word;
    public MsgBoardWordTypeItem[] word_type;

    string _mapId = "", _itemId = "";
    TplMsgBoard? _sentence, _word;
    TplMsgBoard[] _sentenceList = [], _wordList = [];

    /// <summary>
    /// The key names the player, the map and the board, so the wait in Save runs separately for
    /// each board and player.
    /// </summary>
    string TimeKey => $"setMsgBoardContent_{moduleUser.userId}_{_mapId}_{_itemId}";

    public static void Show(string mapId, string itemId) => Open<MsgBoardEditView>(view => view.SetData(mapId, itemId));

    [Sample("board-note")] static void ShowSample() => Show(moduleTpl.GetHomeMapId(), MsgBoardContentView.SAMPLE);

    protected override void OnCreated()
    {
        btn_sentence.obj.OnTap(() => SetSelect(QMConfig.MSGBOARD_TYPE_SENTENCE));
        btn_word.obj.OnTap(() => SetSelect(QMConfig.MSGBOARD_TYPE_WORD));
        btn_save.OnTap(Save);
    }

    void SetData(string mapId, string itemId)
    {
        _mapId = mapId;
        _itemId = itemId;
        // GetSelfContent gives either null or exactly two parts, so own[1] exists whenever own
        // does.
        string[]? own = moduleMsgBoard.GetSelfContent(mapId, itemId)?.Split('|');
        _sentence = moduleTpl.GetMsgBoardTpl(own?[0]);
        _word = moduleTpl.GetMsgBoardTpl(own?[1]);
        _sentenceList = moduleMsgBoard.GetSentenceList(mapId);
        string[] names = Settings.MsgBoardWordTypeList;
        // The position of a name is the type of its words: the third name lists the rows of type
        // 2.
        word_type.Show(names.Length, (cell, i) => cell.SetData(UtilsFunc.I18n(names[i]), () => SelectWordType(mapId, i)));
        SetSelect(QMConfig.MSGBOARD_TYPE_SENTENCE);
        SelectWordType(mapId, _word?.type ?? 0);
        gv_sentence.ResetPosition();
        Redraw();
    }

    public void SetSelect(int index)
    {
        btn_sentence.Show(index == QMConfig.MSGBOARD_TYPE_SENTENCE);
        btn_word.Show(index != QMConfig.MSGBOARD_TYPE_SENTENCE);
        gv_sentence.Node.SetActive(index == QMConfig.MSGBOARD_TYPE_SENTENCE);
        obj_word.SetActive(index != QMConfig.MSGBOARD_TYPE_SENTENCE);
    }

    public void SelectWordType(string mapId, int type)
    {
        _wordList = moduleMsgBoard.GetWordListByType(mapId, type);
        for (int i = 0; i < word_type.Length; i++) word_type[i].ShowChosen(i == type);
        gv_word.ResetPosition();
        Redraw();
    }

    /// <summary>Draws the note and the lists. Cells can't remember what is chosen: they get other rows when a list moves.</summary>
    void Redraw()
    {
        obj_centent_desc.SetActive(_sentence is null);
        lbl_content.Value = ModuleMessageBoard.TextOf(_sentence, _word);
        // Marks the word tab while a sentence still waits for its word.
        btn_word.NewFlag?.SetActive(_sentence is not null && _word is null);
        gv_sentence.Show<MsgBoardEditItem>(_sentenceList.Length, (cell, i) => Fill(cell, _sentenceList[i], _sentence));
        gv_word.Show<MsgBoardEditItem>(_wordList.Length, (cell, i) => Fill(cell, _wordList[i], _word));

        // The choice is compared by langId, so rows that share a text are marked together.
        void Fill(MsgBoardEditItem cell, TplMsgBoard row, TplMsgBoard? chosen) =>
            cell.SetData(row, row.langId == chosen?.langId, () => SetContent(row));
    }

    /// <returns>False when a word was chosen before there is a sentence.</returns>
    public bool SetContent(TplMsgBoard row)
    {
        // A new sentence keeps the word that was chosen before.
        if (row.index == QMConfig.MSGBOARD_TYPE_SENTENCE) _sentence = row;
        else if (_sentence is null)
        {
            moduleView.ShowStaticTipsWithId("ui.msg.edit.nosentence");
            return false;
        }
        else _word = row;
        Redraw();
        return true;
    }

    /// <summary>
    /// The wait is tested first, so even an unchanged note gets the cooling hint during it; later
    /// such a note closes the view without a request. After a note is sent the view isn't closed
    /// here, and the module shows MsgBoardPublishView if it was accepted.
    /// </summary>
    async Task Save()
    {
        // A note saved at 5000 with a wait of 300 is still held back at 5299 and passes at 5300.
        int now = Now, dry = Preferences.GetInt(TimeKey) + Settings.MsgBoardSetCd;
        if (now < dry) moduleView.ShowStaticTipsWithId("ui.msg.edit.cooling");
        else if (_sentence is null || _word is null) moduleView.ShowStaticTipsWithId("ui.msg.edit.incomplete");
        else if (moduleMsgBoard.GetSelfContent(_mapId, _itemId) == $"{_sentence.id}|{_word.id}") Hide();
        else
        {
            Preferences.Set(TimeKey, now); // also when it fails, so that a busy server isn't asked again and again
            await moduleMsgBoard.SetMsgBoardContent(_mapId, _itemId, [_sentence.id, _word.id]);
        }
    }
}

/// <summary>A sentence or a word to choose.</summary>
public sealed class MsgBoardEditItem : Component
{
    public Node bg_normal, bg_select;
    public Text lbl_content;

    public void SetData(TplMsgBoard row, bool isChosen, Action choose)
    {
        lbl_content.Value = row.index == QMConfig.MSGBOARD_TYPE_SENTENCE
            ? ModuleMessageBoard.TextOf(row, null)
            : UtilsFunc.I18n(row.langId);
        bg_normal.SetActive(!isChosen);
        bg_select.SetActive(isChosen);
        // The tap hangs on bg_normal, which is hidden while the row is chosen, so a chosen row
        // can't be tapped again.
        bg_normal.OnTap(choose);
    }
}

/// <summary>A kind of words.</summary>
public sealed class MsgBoardWordTypeItem : Component
{
    public Node bg_normal, bg_select;
    public Text lbl_content;

    public void SetData(string name, Action choose)
    {
        lbl_content.Value = name;
        bg_normal.OnTap(choose);
    }

    /// <summary>
    /// Separate from SetData, as SelectWordType marks the cells anew on each choice while their
    /// names and taps stay.
    /// </summary>
    public void ShowChosen(bool isChosen)
    {
        bg_normal.SetActive(!isChosen);
        bg_select.SetActive(isChosen);
    }
}
