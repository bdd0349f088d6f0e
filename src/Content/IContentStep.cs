namespace Halvost.Content;

/// <summary>One part of the content build: art, tables, sound. Each writes its own files into the package folder.</summary>
public interface IContentStep
{
    string Name { get; }

    StepResult Build(string content, string output);

    /// <summary>Finds the same faults as a build and more, but writes nothing.</summary>
    StepResult Check(string content);
}

/// <param name="Summary">What was done, for the log.</param>
/// <param name="Faults">Lines like a compiler's: file, place, what is wrong.</param>
public sealed record StepResult(string Summary, IReadOnlyList<string> Faults);
