#pragma once
#include "engine/core/List.h"

#include <stdexcept>
#include <string>
#include <string_view>

// What the file system refused, with the path.
struct FileError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The folders of the game and what is done in them. Everything here also works on worker threads.
class Files {
public:
    static const std::string& PackagedFolder();   // what the game ships; read only
    static const std::string& PersistentFolder(); // what must outlive the game
    static const std::string& TemporaryFolder();  // what can be fetched or made again
    // The path of a shipped file, or of the file of that name in the settings folder, if there is one.
    static std::string Packaged(std::string_view name);
    static void SetSettingsFolder(std::string_view folder);
    static int64_t FreeMegabytes(); // where the persistent folder is

    // Both folders in another place; for tests, and for players who want it so.
    static void SetDataFolder(std::string_view folder);

    // `folder/name`. Names from servers, tables and links name one entry of the folder: without separators and "..".
    static std::string Join(std::string_view folder, std::string_view name);
    static bool IsPlainName(std::string_view name);

    static bool Exists(const std::string& path); // as a file
    static int64_t Length(const std::string& path);
    static std::string Read(const std::string& path);                   // throws FileError
    static bool TryRead(const std::string& path, std::string& content); // false when there is no readable file

    enum class Access { Everyone, OwnerOnly };
    // Written beside the target, then renamed: readers see the old or the new content, also after a crash.
    // Missing folders are made.
    static void Write(const std::string& path, std::string_view content, Access access = Access::Everyone);
    // What is appended has reached the disk when the call returns.
    static void Append(const std::string& path, std::string_view content);
    static void Move(const std::string& from, const std::string& to);

    static void Delete(const std::string& path);
    static void DeleteFolder(const std::string& path);
    static void MakeFolder(const std::string& path);

    enum class Depth { Folder, Below };
    // Full paths in alphabetical order. A pattern may hold "*", which stands for any text.
    static List<std::string> Find(const std::string& folder, std::string_view pattern = "*", Depth depth = Depth::Folder);
};
