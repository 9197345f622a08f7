namespace Town;

/// <summary>How pieces of puzzles turn.</summary>
static class PuzzleTurns
{
    const float HALF = 0.11f, EDGE = 0.06f;

    extension(BuildGameObject piece)
    {
        public int NextStyle(TplMapBuilding row) => piece.m_data.style + 1 >= row.styleCount ? 0 : piece.m_data.style + 1;

        /// <summary>Notes that a piece was touched: rewards fly from the last one.
        /// The first one touched in a visit also explains the puzzle.</summary>
        public void Touch()
        {
            UIItemAnimationManager.Instance.cache_world_position = piece.GetCenterWorldPos();
            if (moduleTpl.GetMapBuildingTpl(piece.GetConfigID()) is { } row && moduleMap.explainedPuzzles.Add(row.logic))
                piece.Tell(UtilsFunc.I18n(row.desc), row.logic, piece.Above);
        }

        /// <summary>Turns a piece by one step, with its animation and then its new model.</summary>
        public async Task TurnOnce(TplMapBuilding row)
        {
            int next = piece.NextStyle(row);
            piece.Touch();
            SoundManager.Instance.PlayEffect("place");
            await piece.PlayAnimation("click1");
            await piece.Spin(() =>
            {
                piece.m_data.style = next;
                piece.SetModelName(piece.m_data.GetResName());
            });
        }

        /// <summary>Spins a piece about its vertical axis. It changes while only its edge can be seen.</summary>
        public async Task Spin(Action change, float half = HALF)
        {
            if (!piece.Exists()) return;
            var node = piece.Node;
            var home = piece.Node.LocalPosition;
            float middle = piece.GetCenterWorldPos().X - piece.Node.Position.X;
            await Narrow(1, EDGE, Ease.InSine);
            if (!piece.Exists()) return;
            change();
            await Narrow(EDGE, 1, Ease.OutSine);

            Task Narrow(float from, float to, Ease ease) => Tweens.Progress(node, half, share =>
            {
                float width = float.Lerp(from, to, share);
                node.LocalScale = new(width, 1, 1);
                node.LocalPosition = home + new Vector3(middle * (1 - width), 0, 0);
            }).SetEase(ease).Task;
        }
    }
}
