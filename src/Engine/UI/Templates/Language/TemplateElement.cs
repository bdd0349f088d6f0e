using System.Xml;

namespace Halvost.Engine;

// This folder is compiled twice: into the engine, which builds nodes from templates, and into the generator of their
// holders. It must stay free of everything that only one of them knows.

sealed class TemplateAttribute(string name, string value, TemplatePlace place)
{
    public string Name { get; } = name;
    public string Value { get; } = value;
    public TemplatePlace Place { get; } = place;
}

/// <summary>Lines and columns count from 1.</summary>
sealed class TemplatePlace(string file, int line, int column)
{
    public string File { get; } = file;
    public int Line { get; } = line;
    public int Column { get; } = column;
    public override string ToString() => File + "(" + Line + "," + Column + ")";
}

sealed class TemplateException(TemplatePlace place, string text) : Exception(text)
{
    public TemplatePlace Place { get; } = place;
    public override string ToString() => Place + ": " + Message;
}

sealed class TemplateElement(string tag, TemplatePlace place)
{
    public string Tag { get; } = tag;
    public TemplatePlace Place { get; } = place;
    public List<TemplateAttribute> Attributes { get; } = new();
    public List<TemplateElement> Children { get; } = new();

    public TemplateAttribute? Find(string name)
    {
        foreach (var a in Attributes)
            if (a.Name == name) return a;
        return null;
    }

    public string? this[string name] => Find(name)?.Value;

    /// <summary>Adds or replaces.</summary>
    public void Set(TemplateAttribute attribute)
    {
        for (var i = 0; i < Attributes.Count; i++)
            if (Attributes[i].Name == attribute.Name)
            {
                Attributes[i] = attribute;
                return;
            }
        Attributes.Add(attribute);
    }

    public static TemplateElement Parse(string file, string text)
    {
        TemplateElement? root = null;
        var open = new Stack<TemplateElement>();
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null });
        var lines = (IXmlLineInfo)reader;
        TemplatePlace Here() => new(file, lines.LineNumber, lines.LinePosition);
        try
        {
            while (reader.Read())
            {
                switch (reader.NodeType)
                {
                    case XmlNodeType.Element:
                        var element = new TemplateElement(reader.LocalName, Here());
                        if (open.Count > 0) open.Peek().Children.Add(element); else root = element;
                        var empty = reader.IsEmptyElement;
                        while (reader.MoveToNextAttribute()) element.Attributes.Add(new(reader.LocalName, reader.Value, Here()));
                        if (!empty) open.Push(element);
                        break;
                    case XmlNodeType.EndElement:
                        open.Pop();
                        break;
                    case XmlNodeType.Text:
                    case XmlNodeType.CDATA:
                        throw new TemplateException(Here(), "Text belongs into the attribute text=\"...\"");
                }
            }
        }
        catch (XmlException e) { throw new TemplateException(new(file, Math.Max(1, e.LineNumber), Math.Max(1, e.LinePosition)), e.Message); }
        return root ?? throw new TemplateException(new(file, 1, 1), "The template is empty");
    }
}
