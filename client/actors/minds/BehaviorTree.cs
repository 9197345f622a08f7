using System.Xml.Linq;

namespace Town;

/// <summary>
/// A behaviour tree: decides, over and over, what a character does of their own accord. The tree is written as XML: each element names a
/// subclass of <see cref="Thought"/>, and its attributes set the fields. This component is also the memory that all thoughts share.
/// </summary>
public sealed class BehaviorTree : Component
{
    [NonSerialized] public ActorGameObject? NPC;

    /// <summary>Whether the player has tapped the character since the tree last checked.</summary>
    [NonSerialized] public bool IsClicked;

    // Seconds of the server's time; 0: never.
    [NonSerialized] public int StandTimestamp, lastActionTime, lastGossipTime, lastCheckClickTime;
    [NonSerialized] public int clickCount, targetId;
    [NonSerialized] public string gossipID = "", interactiveID = "";

    Thought? _root;

    /// <summary>The character's row as a companion; null if they aren't one.</summary>
    public TplMinion? Minion =>
        moduleTpl.GetNPCTpl(NPC.OrNull()?.GetConfigID()) is { minionId: not "" } npc ? moduleTpl.GetMinionTpl(npc.minionId) : null;

    public void Load(string xml) => _root = Read(XDocument.Parse(xml).Root!);

    Thought Read(XElement element)
    {
        var type = typeof(Thought).Assembly.GetType($"{typeof(Thought).Namespace}.{element.Name.LocalName}");
        if (type is null || !type.IsSubclassOf(typeof(Thought))) throw new FormatException($"there is no Thought \"{element.Name}\"");
        var thought = (Thought)Activator.CreateInstance(type)!;
        thought.Tree = this;
        foreach (var attribute in element.Attributes()) type.GetField(attribute.Name.LocalName)!.SetValue(thought, (int)attribute);
        thought.Parts = [.. element.Elements().Select(Read)];
        return thought;
    }

    protected override void Update()
    {
        if (NPC.Exists()) _root?.Tick();
    }

    /// <summary>Ends whatever the character was about to do. The tree then decides again.</summary>
    public void Interrupt() => _root?.Stop();

    protected override void OnDisabled() => Interrupt();
}

public enum Outcome { Running, Success, Failure }

/// <summary>One node of a tree. While it runs it is asked again in the next frame.</summary>
public abstract class Thought
{
    public BehaviorTree Tree;
    public Thought[] Parts = [];

    protected static bool Passes(int rate) => Luck.Dice().Next(100) < rate;

    public abstract Outcome Tick();

    /// <summary>Ends whatever is running here, when the tree is interrupted.</summary>
    public virtual void Stop()
    {
        foreach (var part in Parts) part.Stop();
    }
}

/// <summary>A sequence: tries its parts one after the other, until one fails. Succeeds if none does.</summary>
public sealed class AllOf : Thought
{
    int _at;

    public override Outcome Tick()
    {
        for (; _at < Parts.Length; _at++)
            if (Parts[_at].Tick() is not Outcome.Success and var outcome)
            {
                if (outcome == Outcome.Failure) _at = 0;
                return outcome;
            }
        _at = 0;
        return Outcome.Success;
    }

    public override void Stop()
    {
        base.Stop();
        _at = 0;
    }
}

/// <summary>A selector: tries its parts one after the other, until one doesn't fail. Fails if all do.</summary>
public sealed class AnyOf : Thought
{
    int _at;

    public override Outcome Tick()
    {
        for (; _at < Parts.Length; _at++)
            if (Parts[_at].Tick() is not Outcome.Failure and var outcome)
            {
                if (outcome == Outcome.Success) _at = 0;
                return outcome;
            }
        _at = 0;
        return Outcome.Failure;
    }

    public override void Stop()
    {
        base.Stop();
        _at = 0;
    }
}

/// <summary>A decorator: asks its part once a second at most, as a chance would soon come true if it were tried in every frame.</summary>
public sealed class EverySecond : Thought
{
    double _next;
    bool _isRunning;

    public override Outcome Tick()
    {
        if (!_isRunning && Clock.Time < _next) return Outcome.Failure;
        _next = Clock.Time + 1;
        var outcome = Parts[0].Tick();
        _isRunning = outcome == Outcome.Running;
        return outcome;
    }

    public override void Stop()
    {
        base.Stop();
        _isRunning = false;
    }
}

/// <summary>Succeeds this many times in a hundred.</summary>
public sealed class Chance : Thought
{
    public int rate;

    public override Outcome Tick() => Passes(rate) ? Outcome.Success : Outcome.Failure;
}
