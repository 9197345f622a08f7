namespace Town;

/// <summary>A side of a piece of the light puzzle. A beam is described by the side through which it enters the next piece;
/// it travels away from there.</summary>
public enum LaserDirect { None = -1, Back, Left, Forward, Right }

public enum LaserObjType { None, In, Out, Column, BlockBlue, BlockRed }

/// <summary>How a beam goes on from a piece.</summary>
public enum LaserCastResult { None, Block, NoReciever, Solved, Success }

/// <summary>A piece of the light puzzle as it stands now.</summary>
/// <param name="Direct">Its first open side.</param>
/// <param name="Other">The second one of a gear.</param>
public sealed record LaserPiece(int Id, LaserObjType Type, Vector2i Cell, LaserDirect Direct, LaserDirect Other, bool InFog);

/// <summary>One step of a beam.</summary>
/// <param name="Direct">The side by which it enters the next piece.</param>
public readonly record struct LaserStep(LaserPiece From, LaserPiece? To, LaserDirect Direct, LaserCastResult Result);

/// <summary>Where a beam runs from its lamp over gears that can be turned. Client and server follow it alike.</summary>
public static class LaserPath
{
    public const int TURNS = 4;

    /// <summary>The side a quarter turn further.</summary>
    public static LaserDirect NextDirect(LaserDirect side) =>
        side is < LaserDirect.Back or > LaserDirect.Right ? LaserDirect.None : (LaserDirect)(((int)side + 1) % TURNS);

    public static LaserDirect Opposite(LaserDirect side) => NextDirect(NextDirect(side));

    /// <summary>What a building is in this puzzle. A stone that was cleared away is nothing.</summary>
    public static LaserObjType TypeOf(string? logic, int status) => logic switch
    {
        QMConfig.LOGIC_TYPE_LASER_LAUNCHER => LaserObjType.Out,
        QMConfig.LOGIC_TYPE_LASER_RECEIVER => LaserObjType.In,
        QMConfig.LOGIC_TYPE_LASER_GEAR => LaserObjType.Column,
        QMConfig.LOGIC_TYPE_LASER_BARRIERSTONE =>
            status switch { 0 => LaserObjType.None, -1 => LaserObjType.BlockRed, _ => LaserObjType.BlockBlue },
        _ => LaserObjType.None
    };

    /// <summary>An open side of a piece after its turns. A piece without parameters is open where it points.</summary>
    public static LaserDirect Opening(int? open, int style) => (LaserDirect)((style + (open ?? 0)) % TURNS);

    /// <summary>The side by which a beam from a gear enters the next piece; none if it finds no way out.</summary>
    public static LaserDirect NextInDir(LaserPiece gear, LaserDirect entry) =>
        entry == gear.Direct ? Opposite(gear.Other) : entry == gear.Other ? Opposite(gear.Direct) : LaserDirect.None;

    /// <summary>The nearest piece on the way, whatever it is.</summary>
    /// <param name="entry">The side by which the beam would enter it.</param>
    public static LaserPiece? NextNodeFromColumnOrOut(IEnumerable<LaserPiece> pieces, LaserPiece from, LaserDirect entry)
    {
        var here = from.Cell;
        return pieces.Where(piece => Away(piece.Cell) > 0).MinBy(piece => Away(piece.Cell));

        int Away(Vector2i cell) => entry switch
        {
            LaserDirect.Back when cell.x == here.x => cell.y - here.y,
            LaserDirect.Left when cell.y == here.y => here.x - cell.x,
            LaserDirect.Forward when cell.x == here.x => here.y - cell.y,
            LaserDirect.Right when cell.y == here.y => cell.x - here.x,
            _ => 0
        };
    }

    public static LaserStep GetCastNextNode(IReadOnlyCollection<LaserPiece> pieces, LaserPiece from, LaserDirect entry)
    {
        switch (from.Type)
        {
            case LaserObjType.In: return End(LaserCastResult.Solved);
            case LaserObjType.BlockBlue or LaserObjType.BlockRed: return End(LaserCastResult.Block);
            case LaserObjType.None: return End(LaserCastResult.None);
        }
        var side = from.Type == LaserObjType.Out ? Opposite(from.Direct) : NextInDir(from, entry);
        var next = NextNodeFromColumnOrOut(pieces, from, side);
        return next switch
        {
            null or { InFog: true } => new(from, null, side, LaserCastResult.NoReciever),
            { Type: LaserObjType.BlockBlue or LaserObjType.BlockRed } => new(from, next, side, LaserCastResult.Success),
            { Type: LaserObjType.In } => new(from, next, side,
                side == next.Direct || side == Opposite(next.Direct) ? LaserCastResult.Success : LaserCastResult.NoReciever),
            { Type: LaserObjType.Column } when side == next.Direct || side == NextDirect(next.Direct) =>
                new(from, next, side, LaserCastResult.Success),
            _ => new(from, null, side, LaserCastResult.NoReciever)
        };

        LaserStep End(LaserCastResult result) => new(from, null, LaserDirect.None, result);
    }

    /// <summary>The whole way of the beam from the first lamp; empty while the lamp is missing or under fog.</summary>
    public static List<LaserStep> Trace(IReadOnlyCollection<LaserPiece> pieces)
    {
        List<LaserStep> steps = [];
        var from = pieces.FirstOrDefault(static piece => piece.Type == LaserObjType.Out);
        var entry = LaserDirect.None;
        while (from is { InFog: false })
        {
            var step = GetCastNextNode(pieces, from, entry);
            steps.Add(step);
            bool isLoop = steps.Count > pieces.Count * TURNS; // gears with odd openings could send it round for ever
            (from, entry) = step.Result == LaserCastResult.Success && !isLoop ? (step.To, step.Direct) : (null, LaserDirect.None);
        }
        return steps;
    }
}
