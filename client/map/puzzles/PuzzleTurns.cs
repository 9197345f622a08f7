namespace Town;

/// <summary>How pieces of puzzles turn.</summary>
static class PuzzleTurns
{
    extension(BuildGameObject piece)
    {
        public int NextStyle(TplMapBuilding row) => piece.m_data.style + 1 >= row.styleCount ? 0 : piece.m_data.style + 1;

        /// <summary>By one step, with its animation and then its new model.</summary>
        public async Task TurnOnce(TplMapBuilding row)
        {
            int next = piece.NextStyle(row);
            SoundManager.Instance.PlayEffect("place");
            await piece.PlayAnimation("click1");
            if (!piece.Exists()) return;
            piece.m_data.style = next;
            piece.SetModelName(piece.m_data.GetResName());
        }
    }
}
