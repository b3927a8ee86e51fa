#pragma once

/// Names and values of the client as a whole.
namespace velmo::shared {

inline constexpr int MaximumCharacterNameLength = 29;

/// Facts of a crash report. TCrashHandler adds some of its own.
namespace CrashMetadata {
inline constexpr char Character[] = "Character";
inline constexpr char Server[] = "Server";
inline constexpr char Position[] = "Position";
inline constexpr char OperatingSystem[] = "OperatingSystem";
inline constexpr char HardwareId[] = "HardwareID";
inline constexpr char EngineId[] = "EngineID";
}

/// Objects that all QML documents see. Others have a ContextProperty in their own class.
namespace ContextProperty {
inline constexpr char ClientRoot[] = "clientRootQmlObject";
inline constexpr char ContextMenu[] = "velmoContextMenuController";
inline constexpr char MouseCursor[] = "velmoMouseCursorController";
inline constexpr char TextCopy[] = "velmoTextCopyController";
inline constexpr char StoreAndResourceBalance[] = "storeAndResourceBalanceHelper";
inline constexpr char AppearanceTypeHelper[] = "AppearanceTypeHelper";
}

}
