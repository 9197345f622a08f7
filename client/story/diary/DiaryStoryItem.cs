namespace Town;

/// <summary>A page of the story in the diary: a picture and a text on ruled lines, laid out in one of six ways.</summary>
public sealed class DiaryStoryItem : DiaryItem
{
    const float _heightSpacing = 10, _widgetSpacing = 20;

    /// <summary>Pictures have this many pixels for each unit of the page.</summary>
    const float DENSITY = 2;

    enum Arrangement { PictureAbove = 1, TextAbove, PictureLeft, TextLeft, Picture, Text }

    public Node NewTipsObj;
    public Picture PicImage;
    public Text DescText;

    /// <summary>The first ruled line; the others are copies of it.</summary>
    public Node LineObj;

    readonly List<Node> _lineObjList = [];
    TplDiary? _curDiaryTpl;

    protected override Node News => NewTipsObj;

    protected override void Fill(TplDiary row)
    {
        _curDiaryTpl = row;
        var way = (Arrangement)row.uiType;
        if (!Enum.IsDefined(way)) return;
        PicImage.Node.SetActive(way != Arrangement.Text);
        DescText.Node.SetActive(way != Arrangement.Picture);
        (PicImage.Enabled, PicImage.Focus) = (false, default); // the template's focus is that of another picture
        if (way == Arrangement.Text) Arrange(way, default);
        else
        {
            bool isLate = IsLate(row);
            PicImage.Node.SetActive(!isLate); // its frame would be empty
            if (isLate && way != Arrangement.Picture) Arrange(Arrangement.Text, default);
            else _SetContentLine(""); // only the picture shows how much room there is
            PicImage.SetTexture(row.image, () =>
            {
                if (_curDiaryTpl != row) return;
                PicImage.Node.SetActive(true);
                PicImage.Enabled = true;
                Arrange(way, SizeOf(PicImage) / DENSITY);
            });
        }
    }

    protected override void FillLocked(TplDiary row) => _curDiaryTpl = null;

    static Vector2 SizeOf(Picture picture) => picture switch
    {
        Image { Sprite.Texture: { } texture } => new(texture.Width, texture.Height),
        RawImage { Texture: { } texture } => new(texture.Width, texture.Height),
        _ => default // a picture that cannot be had leaves its room to the text
    };

    void Arrange(Arrangement way, Vector2 picture)
    {
        var room = DisplayPart.Rect.Size;
        bool isBeside = way is Arrangement.PictureLeft or Arrangement.TextLeft;
        var text = way == Arrangement.Text ? room
            : isBeside ? room with { X = room.X - picture.X - _widgetSpacing }
            : room with { Y = room.Y - picture.Y - _heightSpacing };
        var (pictureAt, textAt) = way switch
        {
            Arrangement.PictureAbove => (new Vector2(room.X, picture.Y) / 2, new Vector2(room.X / 2, room.Y - text.Y / 2)),
            Arrangement.TextAbove => (new(room.X / 2, room.Y - picture.Y / 2), new(room.X / 2, text.Y / 2)),
            Arrangement.PictureLeft => (new(picture.X / 2, room.Y / 2), new(picture.X + _widgetSpacing + text.X / 2, room.Y / 2)),
            Arrangement.TextLeft => (new(text.X + _widgetSpacing + picture.X / 2, room.Y / 2), new(text.X / 2, room.Y / 2)),
            _ => (room / 2, room / 2)
        };
        Put(PicImage.Node, picture, pictureAt);
        Put(DescText.Node, text, textAt);
        if (way != Arrangement.Picture) _SetContentLine(UtilsFunc.I18n(_curDiaryTpl!.desc));
    }

    /// <param name="middle">Counted from the upper left corner, to the right and down.</param>
    static void Put(Node node, Vector2 size, Vector2 middle)
    {
        node.Rect.AnchorMin = new(0, 1);
        node.Rect.AnchorMax = new(0, 1);
        node.Rect.Pivot = new(0.5f);
        node.Rect.Size = size;
        node.Rect.AnchoredPosition = new(middle.X, -middle.Y);
    }

    /// <summary>Writes the text, with a ruled line below each of its lines.</summary>
    void _SetContentLine(string text)
    {
        DescText.Value = text;
        var lines = DescText.Layout.Lines;
        if (_lineObjList.Count == 0) _lineObjList.Add(LineObj);
        while (_lineObjList.Count < lines.Count) _lineObjList.Add(LineObj.Copy(LineObj.Parent));
        for (int i = 0; i < _lineObjList.Count; i++)
        {
            _lineObjList[i].SetActive(i < lines.Count);
            if (i < lines.Count) _lineObjList[i].Rect.Height = lines[i].Height;
        }
    }
}
