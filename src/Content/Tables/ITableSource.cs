namespace Halvost.Content.Tables;

/// <summary>Rows of one table or of a few that belong together. Found by itself.</summary>
public interface ITableSource
{
    /// <summary>Rows keep the order in which they are added: it decides ties, display order and every "first of its kind".</summary>
    void AddTo(TableRows rows);

    /// <summary>Lower ones come first: 0 for most, less for what others look up, more for what reads the rows of others.</summary>
    int Order => 0;
}
