namespace Town;

/// <summary>Puts together a ground that was painted in tiles of one size.</summary>
[ForScripts]
public sealed class SpriteLayoutHelper : Component
{
    public float horizontalInterval = 5.12f, verticalInterval = 5.12f;

    /// <summary>Tiles across and down.</summary>
    public int width, height;

    /// <summary>Row after row.</summary>
    public Sprite[] sprites = [];
    public Material? matSprite;

    public void UpdateSprite()
    {
        if (sprites.Length != width * height)
        {
            Log.Error("地图的尺寸与切图的数量不匹配");
            return;
        }
        for (int i = 0; i < sprites.Length; i++)
        {
            int column = i % width, row = i / width;
            var tile = new Node($"{column}_{row}", Node) { Layer = Layers.Of("MapBackground"),
                LocalPosition = new((column + 1) * horizontalInterval, -row * verticalInterval, 0) }.Add<SpriteRenderer>();
            tile.Sprite = sprites[i];
            tile.Material = matSprite;
        }
    }

    /// <summary>Gives the tiles outlines, by which touches find them.</summary>
    public void UpdateCollider()
    {
        foreach (var child in Node.Children)
            if (child.Get<SpriteRenderer>() is not null) child.GetOrAdd<Shape>();
    }
}
