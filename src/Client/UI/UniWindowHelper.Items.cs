using System.Reflection;

namespace Halvost.UI;

public static partial class UniWindowHelper
{
    /// <summary>
    /// Opens a window by its class name, for features that do not know each other: <c>OpenWindowAsync("UISkillInfo", row, false)</c>.
    /// </summary>
    public static OpenWindowOperation OpenWindowAsync(string className, params object?[] userDatas)
    {
        if (FindType(className) is { } type) return OpenWindowAsync(type, userDatas);
        var failed = new OpenWindowOperation();
        Log.Warn($"There is no window {className}");
        failed.TrySetResult(null);
        return failed;
    }

    /// <summary>For a button that leads to another feature: says so when that is still closed, or not there yet. False then.</summary>
    public static bool TryOpenWindow(SystemUnLockType system, string className, params object?[] userDatas)
    {
        const int notOpenText = 561000;
        var tip = L10nHelper.Text(notOpenText);
        if (FindType(className) is { } type && (system == SystemUnLockType.None || !SystemUnLockMgr.Inst.CheckSystemIsLocked(system, out tip)))
        {
            OpenWindowAsync(type, userDatas);
            return true;
        }
        ShowCommonTipsEvent.SendEventMessage(tip);
        return false;
    }

    /// <summary>Of a window by its class name; none for what does not exist.</summary>
    internal static Type? FindType(string className)
    {
        foreach (var assembly in Assemblies)
            if (assembly.GetType(Space + className) is { } type) return type;
        return null;
    }

    /// <summary>Where window classes are looked for.</summary>
    public static List<Assembly> Assemblies { get; } = [typeof(UniWindowHelper).Assembly];

    public static void CloseWindow(string className) => WindowManager.Close(Space + className);

    /// <summary>Tells what an item is: its own info window, or a tip beside the point.</summary>
    public static void ShowResTips(int propsId, Vector2 worldPosition)
    {
        var tables = TableMgr.Tables;
        var item = tables.TbProps.Get(propsId);
        _ = item.Type switch
        {
            PropsType.Weapon => OpenWindowAsync("UIEquipmentInfo", tables.TbWeapon.Get(item.Index), true),
            PropsType.Armor => OpenWindowAsync("UIEquipmentInfo", tables.TbArmor.Get(item.Index), true),
            PropsType.Skill => OpenWindowAsync("UISkillInfo", tables.TbSkill.Get(item.Index), true),
            PropsType.Pet => OpenWindowAsync("UIPetInfo", tables.TbPet.Get(item.Index), true),
            PropsType.Leader => OpenWindowAsync("UIPassCardLeaderInfo", item.Index),
            _ => OpenWindowAsync("UIBoxResTip", WindowManager.Desktop.WorldToLocal(worldPosition), item),
        };
    }
}
