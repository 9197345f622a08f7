/*
 * Parses each state machine to report mistakes against its file, then packs the texts, as they
 * were read, into one shared bundle; without files no bundle is planned.
 */
using System.Xml;
using System.Xml.Linq;
using Town.Art;
using Town.Engine;

namespace Town.Pack;

/// <summary>State machines that many models share: every <c>machines/NAME.xml</c>, in the bundle "machines".</summary>
sealed class MachineStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        string[] files = [.. source.In("machines", ".xml")];
        if (files.Length == 0) yield break;
        // The parsed machine is dropped, as only its errors matter here: bad XML or a bad value
        // becomes a problem, other exceptions pass through.
        foreach (string file in files)
            try { MachineReader.Read(XElement.Parse(source.Text(file)), static _ => null); }
            catch (Exception failure) when (failure is XmlException or FormatException) { source.Problem(file, failure.Message); }
        yield return Job.Bundle("machines", Cache.Mark([.. files.Select(source.Text)]), writer =>
        {
            foreach (string file in files)
                writer.Add(new("machine", Path.GetFileNameWithoutExtension(file), Path.GetFileName(file)), source.Text(file));
        });
    }
}
