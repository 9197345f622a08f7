namespace Town;

/// <summary>Spare copies of one cell that a window shows now more, now fewer of.</summary>
public sealed class UIItemPool
{
    readonly Queue<Node> pool = new();
    readonly Node template;

    /// <param name="item_template">It is hidden, and only copies of it are handed out.</param>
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

    /// <summary>Once only.</summary>
    public void Return(Node go)
    {
        go.SetActive(false);
        go.SetParent(null, keepPlace: false);
        pool.Enqueue(go);
    }

    /// <summary>Takes back every visible cell here and below.</summary>
    public void Clear(Node parent)
    {
        foreach (var cell in parent.All<UIItemPoolComponent>()) Return(cell.Node);
    }

    /// <summary>Cells that are still shown stay.</summary>
    public void Destroy()
    {
        while (pool.TryDequeue(out var cell)) cell.Destroy();
    }
}

/// <summary>Marks the cells of a <see cref="UIItemPool"/>.</summary>
public class UIItemPoolComponent : Component;
