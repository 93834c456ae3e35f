#pragma once
#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <unordered_map>

class Value;

// What the game ships and what it has downloaded, by path without extension: "Prefabs/UI_Popup", "Scenes/FrontEndScene".
// Other parts of the engine say here where files are and how an asset of a class is made of its file:
//     static const bool known = Content::AddKind("Sprite", [](std::string_view path) -> Ptr<Asset> { ... });
class Content {
public:
    // The bytes of a file; false when there is none. Extensions: ".json", ".png" and so on.
    static bool Read(std::string_view path, std::string_view extension, std::string& bytes);
    static bool Exists(std::string_view path, std::string_view extension);
    // Absolute paths and ".." are refused, since names come from tables and servers.
    static bool IsSafe(std::string_view path);

    // Asked in order, the newest first; the packaged folder comes last. Without `bytes` only whether the file exists.
    using Source = bool (*)(std::string_view path, std::string_view extension, std::string* bytes);
    static bool AddSource(Source source);
    // What a JSON file holds; false when there is none, null when it can't be read.
    static bool ReadValues(std::string_view path, Value& values);
    // For as long as this lives, ReadValues of this thread takes from `files` what another one has read.
    using Files = std::unordered_map<std::string, Value>;
    class Ahead {
    public:
        explicit Ahead(const Files& files);
        Ahead(const Ahead&) = delete;
        ~Ahead();
    };
    // The game makes some of them itself, which saves writing a text and reading it. Null for what others know.
    using Values = Value (*)(std::string_view path);
    static bool AddValues(Values make);

    // An asset of that class, shared while somebody holds it; none when it is missing.
    static Ptr<Asset> Find(std::string_view className, std::string_view path);
    // For loads that make an asset on another thread, and keep it on the main one.
    static Ptr<Asset> Make(std::string_view className, std::string_view path);
    static void Keep(std::string_view className, std::string_view path, const Ptr<Asset>& asset);
    static bool IsKept(std::string_view className, std::string_view path);
    static void ForgetUnused();
    // Whoever keeps assets that nobody may hold any more lets go of them then.
    static bool AlsoForget(void (*forget)());

    using Maker = Ptr<Asset> (*)(std::string_view path);
    static bool AddKind(std::string_view className, Maker make);
    // What templates show in place of a missing one.
    static bool AddStandIn(std::string_view className, Ptr<Asset> (*find)());
    static Ptr<Asset> FindStandIn(std::string_view className);
};
