namespace Town;

/// <summary>An object pool: reuses copies of one cell, of which a window shows more at one time and fewer at another.</summary>
[ForScripts]
public sealed class UIItemPool
{
    readonly Queue<Node> pool = new();
    readonly Node template;

    /// <param name="item_template">The cell to copy. It is hidden, and only copies of it are handed out.</param>
    public UIItemPool(Node item_template)
    {
        template = item_template;
        template.SetActive(false);
    }

    public Node Get(Node parent)
    {
        if (!pool.TryDequeue(out var cell)) cell = template.Copy(parent);
        cell.GetOrAdd<UIItemPoolComponent>();
        cell.SetParent(parent, keepPlace: false);
        cell.SetActive(true);
        return cell;
    }

    /// <summary>Takes back a cell. Call it only once for each.</summary>
    public void Return(Node go)
    {
        go.SetActive(false);
        go.SetParent(null, keepPlace: false);
        pool.Enqueue(go);
    }

    /// <summary>Takes back every visible cell at or below this node.</summary>
    public void Clear(Node parent)
    {
        foreach (var cell in parent.All<UIItemPoolComponent>()) Return(cell.Node);
    }

    /// <summary>Destroys the spare cells. Those still shown stay.</summary>
    public void Destroy()
    {
        while (pool.TryDequeue(out var cell)) cell.Destroy();
    }
}

/// <summary>Marks the cells of a <see cref="UIItemPool"/>.</summary>
public class UIItemPoolComponent : Component;
