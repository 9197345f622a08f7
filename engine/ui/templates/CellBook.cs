using System.Xml;
using System.Xml.Linq;

namespace Town.Engine;

/// <summary>The partial templates ("cells") that windows may use, from any number of files: what many windows share, and what only one
/// feature needs. Each has a name of its own.</summary>
public sealed class CellBook
{
    readonly Dictionary<string, (XElement Pattern, string File)> _cells = [];

    public CellBook(params ReadOnlySpan<(string File, string Xml)> files)
    {
        foreach (var (file, xml) in files)
            foreach (var cell in XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!.Elements())
                if ((string?)cell.Attribute("cell") is not { } name)
                    throw new FormatException($"{PlaceOf(cell, file)}: a cell needs a name: cell=\"…\"");
                else if (!_cells.TryAdd(name, (cell, file)))
                    throw new FormatException(
                        $"{PlaceOf(cell, file)}: there is a cell \"{name}\" already, see {PlaceOf(_cells[name].Pattern, _cells[name].File)}");
    }

    public bool Find(string name, out (XElement Pattern, string File) cell) => _cells.TryGetValue(name, out cell);

    /// <summary>All of them as one file.</summary>
    public string Join() => new XElement("Cells", _cells.Values.Select(static cell => cell.Pattern)).ToString();

    internal static string PlaceOf(XElement element, string file) => $"{file}:{((IXmlLineInfo)element).LineNumber}";
}
