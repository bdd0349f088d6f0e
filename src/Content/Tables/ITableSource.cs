using Cfg;

namespace Halvost.Content.Tables;

/// <summary>Rows of one table or of a few that belong together. Each stands in the list of <c>GameData</c>.</summary>
public interface ITableSource
{
    /// <summary>Rows keep the order in which they are added: it decides ties, display order and every "first of its kind".</summary>
    void AddTo(TableRows rows);
}
