namespace Town.Engine;

/// <summary>
/// A node of the scene graph: a name, children in order, components, and where it stands. y points up. An inactive node can still be
/// given positions, texts and parents.
/// </summary>
public sealed partial class Node : EngineObject
{
    readonly List<Node> _children = [];
    readonly List<Component> _components = [];
    bool _self = true;
    string _name;

    /// <summary>Without a parent it stands at the top of the scene.</summary>
    public Node(string name = "", Node? parent = null) : this(name, isBlueprint: false)
    {
        if (parent is null) Scene.Add(this);
        else SetParent(parent, keepPlace: false);
        RefreshActive();
    }

    Node(string name, bool isBlueprint) => (_name, IsBlueprint) = (name, isBlueprint);

    /// <summary>A node outside the scene: nothing in it ever runs. Copies of it do.</summary>
    public static Node Blueprint(string name) => new(name, isBlueprint: true);

    public bool IsBlueprint { get; }

    /// <summary>Exactly what was set: names carry meaning, nothing is ever added to them.</summary>
    public override string Name
    {
        get => _name;
        set
        {
            if (_name == value) return;
            if (Active) Scene.Forget(this);
            _name = value;
            if (Active) Scene.Remember(this);
        }
    }

    /// <summary>For messages: all names from the top of the scene.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>Which cameras and touches see it; children have their own. See <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    // ---- tree

    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => _children;

    public int SiblingIndex
    {
        get => Parent is null ? Scene.IndexOf(this) : Parent._children.IndexOf(this);
        set
        {
            if (Parent is null) return;
            var siblings = Parent._children;
            int now = siblings.IndexOf(this), then = Math.Clamp(value, 0, siblings.Count - 1);
            if (now == then) return;
            siblings.RemoveAt(now);
            siblings.Insert(then, this);
            Scene.OrderVersion++;
            Layouts.Touch(Parent);
        }
    }

    public void SetAsFirst() => SiblingIndex = 0;

    public void SetAsLast() => SiblingIndex = int.MaxValue;

    /// <summary>Moves it below another node (null: the top of the scene), to the end of its children.</summary>
    /// <param name="keepPlace">True: it stays where it is on the screen. False: it keeps its place relative to its parent.</param>
    public void SetParent(Node? parent, bool keepPlace = true)
    {
        if (parent == Parent && (parent is not null || IsBlueprint)) return;
        if (parent is not null && (parent == this || parent.IsBelow(this)))
            throw new InvalidOperationException($"{Path} can't be moved below itself or its own children");
        var transform = keepPlace ? World : default;
        var old = Parent;
        if (old is null) Scene.Remove(this);
        else old._children.Remove(this);
        Parent = parent;
        if (parent is null) Scene.Add(this);
        else parent._children.Add(this);
        Scene.OrderVersion++;
        if (keepPlace) World = transform;
        Moved();
        if (_rect is { Stretches: true }) Resized();
        Layouts.Touch(old);
        Layouts.Touch(parent);
        RefreshActive();
    }

    /// <summary>Its number in the order of the tree, as of the last time that the frame was sorted.</summary>
    internal int TreePlace { get; private set; }

    internal void Number(ref int next)
    {
        if (!Active) return;
        TreePlace = next++;
        foreach (var child in _children) child.Number(ref next);
    }

    public bool IsBelow(Node other)
    {
        for (var node = Parent; node is not null; node = node.Parent)
            if (node == other) return true;
        return false;
    }

    /// <summary>A child by name, or one further down by names with slashes; inactive ones too.</summary>
    public Node? Find(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
            if (child._name == first && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found) return found;
        return null;
    }

    /// <summary>The first node of that name anywhere below, inactive ones too.</summary>
    public Node? FindDeep(string name)
    {
        foreach (var child in _children)
            if ((child._name == name ? child : child.FindDeep(name)) is { } found) return found;
        return null;
    }

    /// <summary>This node and all below it: parents before children, siblings in order.</summary>
    public IEnumerable<Node> Tree()
    {
        yield return this;
        for (int i = 0; i < _children.Count; i++)
            foreach (var node in _children[i].Tree()) yield return node;
    }

    // ---- activity

    /// <summary>Its own switch. Changes run every hook below before the call returns.</summary>
    public bool ActiveSelf
    {
        get => _self;
        set
        {
            if (_self == value) return;
            _self = value;
            Layouts.Touch(Parent);
            RefreshActive();
        }
    }

    /// <summary>Whether it and everything above it are switched on.</summary>
    public bool Active { get; private set; }

    public void SetActive(bool active) => ActiveSelf = active;

    void RefreshActive()
    {
        bool active = _self && !IsDestroyed && !IsBlueprint && (Parent?.Active ?? true);
        if (active == Active) return;
        Active = active;
        if (active) Scene.Remember(this);
        else
        {
            Scene.Forget(this);
            Routine.StopAll(this);
        }
        // Hooks may add, remove and switch whatever they like: walk copies and let each step look at the current state.
        if (_components.Count > 0)
            foreach (var component in _components.ToArray()) component.Refresh();
        if (_children.Count > 0)
            foreach (var child in _children.ToArray())
                if (child.Parent == this) child.RefreshActive();
    }

    // ---- components

    public IReadOnlyList<Component> Components => _components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    Component Add(Component component)
    {
        component.Node = this;
        _components.Add(component);
        component.Refresh();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public Component? Get(Type type) => _components.Find(component => type.IsInstanceOfType(component) && !component.IsDestroyed);

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first component of a kind on this node or below.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !Active) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactiveToo) is { } found) return found;
        return null;
    }

    /// <summary>The nearest component of a kind on this node or above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of a kind on this node and below, parents before children.</summary>
    public List<T> All<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactiveToo);
        return found;
    }

    void Collect<T>(List<T> found, bool inactiveToo) where T : class
    {
        if (!inactiveToo && !Active) return;
        foreach (var component in _components)
            if (component is T one && !component.IsDestroyed) found.Add(one);
        foreach (var child in _children) child.Collect(found, inactiveToo);
    }

    internal void Forget(Component component) => _components.Remove(component);

    /// <summary>Destroys it and everything below, at once for all holders.</summary>
    internal void End()
    {
        if (IsDestroyed) return;
        foreach (var child in _children.ToArray()) child.End();
        foreach (var component in _components.ToArray()) component.End();
        IsDestroyed = true;
        RefreshActive();
    }

    /// <summary>Leaves the tree. Comes after <see cref="End"/>.</summary>
    internal void Leave()
    {
        if (Parent is null) Scene.Remove(this);
        else if (!Parent.IsDestroyed && Parent._children.Remove(this)) Layouts.Touch(Parent); // a destroyed parent needn't be searched
        Scene.OrderVersion++;
        ComeApart();
    }

    /// <summary>Takes the tree apart: a reference to one node must not keep all of them in memory.</summary>
    void ComeApart()
    {
        foreach (var child in _children) child.ComeApart();
        _children.Clear();
        Parent = null;
    }
}
