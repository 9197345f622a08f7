using static Town.QMConfig;

namespace Town;

/// <summary>A page of a memoir, with a panel for each kind of content; it shows one of them.</summary>
public sealed class MemoirContentRootItem : Component, IDrag
{
    public MemoirContentItem fullSizeImage, topImageText, bottomImageText, fullSizeText, titleText, npcImage, npcIntro, building;
    public MemoirMultiContentItem multi;

    /// <summary>A leaf pressed between the pages.</summary>
    public Node leftLeaf, rightLeaf;

    public void SetData(string[]? contentIds, bool isLeft)
    {
        HideAll();
        if (contentIds is null or [])
        {
            ShowLeaf(isLeft);
            return;
        }
        if (contentIds.Length > 1)
        {
            multi.SetData(contentIds);
            return;
        }
        if (moduleTpl.GetMemoirContentTpl(contentIds[0]) is not { } row) return;
        var (panel, hasLeaf) = row.logic switch
        {
            MEMOIR_LOGIC_FULLSIZEIMAGE => (fullSizeImage, false),
            MEMOIR_LOGIC_TOPIMAGETEXT => (topImageText, false),
            MEMOIR_LOGIC_BOTTOMIMAGETEXT => (bottomImageText, false),
            MEMOIR_LOGIC_NPCIMAGE => (npcImage, false),
            MEMOIR_LOGIC_BUILDING => (building, false),
            MEMOIR_LOGIC_TITLETEXT => (titleText, true),
            MEMOIR_LOGIC_FULLSIZETEXT => (fullSizeText, true),
            MEMOIR_LOGIC_NPCINTRO => (npcIntro, true),
            MEMOIR_LOGIC_ITEM or MEMOIR_LOGIC_ACCOUNTICON => ((MemoirContentItem?)null, true),
            _ => (null, false)
        };
        if (panel is not null) panel.SetData(row);
        else if (hasLeaf) multi.SetData(contentIds);
        if (hasLeaf) ShowLeaf(isLeft);
    }

    public void HideAll()
    {
        foreach (var part in (Component[])[fullSizeImage, topImageText, bottomImageText, fullSizeText, titleText, npcImage,
                npcIntro, building, multi])
            part.Node.SetActive(false);
        leftLeaf.SetActive(false);
        rightLeaf.SetActive(false);
    }

    public void ShowLeaf(bool isLeft) => (isLeft ? leftLeaf : rightLeaf).SetActive(true);

    /// <summary>Makes even a short drag on a page a swipe, which turns it or not, but never a tap.</summary>
    public void OnDrag(PointerEvent it) { }
}

/// <summary>Half pages, one below the other, for things and faces.</summary>
public sealed class MemoirMultiContentItem : Component
{
    [Serializable]
    public sealed class HalfContent
    {
        public Node root;
        public MemoirContentItem accountIcon, item;
    }

    public HalfContent[] contents;

    public void SetData(string[] contentIds)
    {
        Node.SetActive(true);
        for (int i = 0; i < contents.Length; i++)
        {
            var half = contents[i];
            var row = i < contentIds.Length ? moduleTpl.GetMemoirContentTpl(contentIds[i]) : null;
            half.root.SetActive(row is { logic: MEMOIR_LOGIC_ACCOUNTICON or MEMOIR_LOGIC_ITEM });
            half.accountIcon.Node.SetActive(false);
            half.item.Node.SetActive(false);
            if (row is { logic: MEMOIR_LOGIC_ACCOUNTICON }) half.accountIcon.SetData(row);
            if (row is { logic: MEMOIR_LOGIC_ITEM }) half.item.SetData(row);
        }
    }
}

/// <summary>One piece of content, with whatever of a picture, words and facts its panel has room for.</summary>
public sealed class MemoirContentItem : Component
{
    public Picture? c_image;
    public Text? c_title, c_desc, c_source, c_function, c_gender, c_age, c_occupation;

    /// <summary>What somebody is like; what has no room beside the facts goes on below them.</summary>
    public Text? c_character1, c_character2;

    /// <summary>No line begins with these.</summary>
    const string CLOSING = "，。！？、：；”’）》";

    public void SetData(TplMemoirContent row)
    {
        Node.SetActive(true);
        c_title?.Value = UtilsFunc.I18n(row.title);
        c_desc?.Value = UtilsFunc.I18n(row.desc);
        if (row.image.Length == 2 && c_image is not null)
        {
            if (row.logic != MEMOIR_LOGIC_ACCOUNTICON) c_image.Focus = default; // of the template's own picture
            c_image.SetTexture(row.image);
        }
        c_source?.Value = Words(row.source);
        c_function?.Value = Words(row.function);
        c_gender?.Value = Words(row.gender);
        c_occupation?.Value = Words(row.occupation);
        c_age?.Value = row.age;
        if (c_character1 is not null) Split(Words(row.character), c_character1);

        static string Words(string key) => key == "" ? "" : UtilsFunc.I18n(key);
    }

    void Split(string character, Text first)
    {
        first.Value = character;
        int room = c_character2 is null ? character.Length : first.FittingLetters;
        if (room < character.Length)
        {
            if (character.LastIndexOf(' ', room) is > 0 and var word) room = word;
            while (room < character.Length && CLOSING.Contains(character[room])) room++;
            first.Value = character[..room];
        }
        c_character2?.Value = character[room..].TrimStart();
    }
}
