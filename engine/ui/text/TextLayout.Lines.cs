namespace Town.Engine;

/// <summary>Line breaking: where lines end. Chinese and Japanese have no blanks: a line that ends between
/// two characters may tear a word.</summary>
public sealed partial class TextLayout
{
    const string Closing = "，。！？、：；”’）》】…」』～・", Opening = "“‘（《【「『";
    const string Tails = "的了着吗呢吧们" + "々ゃゅょっぁぃぅぇぉ"; // these belong to what stands before them
    const string Stems = "きぎしじちびみりえけげせぜべめれ"; // between two kanji they are inside a word: 渡し船
    const string Particles = "はがをにでともへのてた"; // hiragana that ends many phrases
    const string Korean = "안더다한잘두세네그이내제좀못덜온새첫참또늘"; // short words that belong to the next

    /// <summary>Shorter texts, up to this many lines, get even ones; longer ones are easier to read with full lines.</summary>
    const int Few = 3;

    /// <summary>The costs of a line and of a torn word: one more line is better.</summary>
    const float Line = 2, Torn = 3;

    /// <summary>The ends of all lines, so that few words are torn, sentences stay together, and the lines are even, or else full.</summary>
    /// <returns>Null where a word is too long, or there is no room for so many lines.</returns>
    Queue<int>? Plan(float width, bool isEven, int most)
    {
        int count = _signs.Count;
        var best = new (float Cost, int Start, int Lines)[count + 1]; // of all lines up to there, and where the last of them starts
        for (int end = 1; end <= count; end++)
        {
            best[end].Cost = float.PositiveInfinity;
            if (end < count && !MayBreakAfter(end - 1)) continue;
            float tear = end == count ? 0 : Tear(end - 1), length = 0;
            for (int start = end - 1; start >= 0 && (start == end - 1 || _signs[start].Code != '\n'); start--)
            {
                if (length > 0 || _signs[start].Code is not (' ' or '\n')) length += _signs[start].Width;
                if (length > width + 0.5f) break;
                float uneven = isEven ? length / width : end == count ? 0 : 1 - length / width;
                float cost = best[start].Cost + Line + tear + uneven * uneven;
                if (cost < best[end].Cost) best[end] = (cost, start, best[start].Lines + 1);
            }
        }
        if (float.IsInfinity(best[count].Cost) || best[count].Lines > most) return null;
        int[] ends = new int[best[count].Lines];
        for (int end = count, line = ends.Length; line > 0; end = best[end].Start) ends[--line] = end;
        return new(ends);
    }

    /// <summary>Where a line ends, without the spaces behind it, and where the next one starts.</summary>
    (int End, int Next) EndOfLine(int start, float width)
    {
        int good = start;
        float length = 0;
        for (int i = start; i < _signs.Count; i++)
        {
            if (_signs[i].Code == '\n') return (i, i + 1);
            length += _signs[i].Width;
            if (length > width + 0.5f && _signs[i].Code != ' ' && i > start)
            {
                if (good == start)
                {
                    IsTorn = true; // one word, too long for the line
                    return (i, i);
                }
                return (WithoutSpaces(start, good), good);
            }
            if (MayBreakAfter(i) && (good == start || !Binds(i))) good = i + 1;
        }
        return (_signs.Count, _signs.Count);
    }

    int WithoutSpaces(int start, int end)
    {
        while (end > start && _signs[end - 1].Code is ' ' or '\n') end--;
        return end;
    }

    int CodeAt(int i) => i >= 0 && i < _signs.Count ? _signs[i].Code : ' ';

    /// <summary>Whether a line may end here: between words, and around any Chinese or Japanese character unless that tears off a mark,
    /// a tail or what a number counts.</summary>
    bool MayBreakAfter(int i)
    {
        int here = CodeAt(i), next = CodeAt(i + 1);
        if (here is ' ' or '\n') return true;
        if (next == ' ' || (!Face.IsHan(here) && !Face.IsHan(next))) return false;
        return !Closing.Contains((char)next) && !Tails.Contains((char)next) && !Opening.Contains((char)here)
            && here is not (>= '0' and <= '9') && !(IsKatakana(here) && IsKatakana(next));
    }

    /// <summary>Whether a line should end at this blank only in need: to leave no single Russian letter behind, or before a dash.</summary>
    bool Binds(int i) => CodeAt(i) == ' ' && (CodeAt(i + 1) == '—' || (IsCyrillic(CodeAt(i - 1)) && !IsCyrillic(CodeAt(i - 2))));

    /// <summary>The cost of ending a line after this character, besides that of the lines' lengths.</summary>
    float Tear(int i)
    {
        int here = CodeAt(i), next = CodeAt(i + 1);
        if (here is '\n' or '。' or '！' or '？') return 0;
        if (Binds(i)) return Torn;
        if (here == ' ')
        {
            bool leans = CodeAt(i - 2) == ' ' && Korean.Contains((char)CodeAt(i - 1));
            return EndsSentence(i - 1) ? 0 : BeginsSentence(i - 1) || leans ? 0.4f : 0.1f;
        }
        if (here == '、') return 0.1f;
        if (Closing.Contains((char)here)) return 0.05f;
        if (!_isJapanese) return Tails.Contains((char)here) ? 0.15f : 0.3f;
        if (EndsPhrase(i)) return 0.15f;
        return Particles.Contains((char)here) && !Particles.Contains((char)next) ? Torn - 1 : Torn;
    }

    /// <summary>Whether a Japanese phrase ends here. Most words end in hiragana and begin with something else; を always ends one.</summary>
    bool EndsPhrase(int i)
    {
        int here = CodeAt(i);
        if (here == 'を') return true;
        bool isStem = here == 'お' || (!IsHiragana(CodeAt(i - 1)) && Stems.Contains((char)here));
        return IsHiragana(here) && !IsHiragana(CodeAt(i + 1)) && !isStem;
    }

    bool EndsSentence(int i)
    {
        while (CodeAt(i) is '”' or '’' or '“' or '»' or ')') i--;
        return CodeAt(i) is '.' or '!' or '?' or '…';
    }

    /// <summary>Whether the word that ends here is the first of a sentence, but not of the text.</summary>
    bool BeginsSentence(int i)
    {
        while (CodeAt(i) != ' ') i--;
        return i > 0 && EndsSentence(i - 1);
    }

    static bool IsHiragana(int sign) => sign is >= 0x3041 and < 0x30A0;

    static bool IsKatakana(int sign) => sign is (> 0x30A0 and < 0x30FB) or 'ー'; // words from abroad

    static bool IsCyrillic(int sign) => sign is >= 0x400 and < 0x530;
}
