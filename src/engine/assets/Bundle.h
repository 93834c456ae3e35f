#pragma once
#include "engine/assets/AssetLoad.h"
#include "engine/assets/Hash128.h"
#include "engine/core/ClassInfo.h"
#include "engine/core/List.h"
#include "engine/core/Ref.h"

class SceneObject;
class ZipArchive;

// An archive of assets and scenes, without code. Asset names are full lower-case paths with their extension. While it is
// open, its scenes can be loaded by name. What was loaded from it stays when it closes.
class Bundle : public Shared {
public:
    static constexpr char kAlreadyOpen[] = "The bundle can't be loaded because another AssetBundle with the same files is already loaded.";

    // None, and why, when the file is missing, is no bundle, or the same content is open already.
    static Ptr<Bundle> Open(const std::string& file, std::string* error = nullptr);
    static Ptr<Bundle> FromBytes(std::string bytes, std::string* error = nullptr);
    static Promise<Ptr<Bundle>> OpenAsync(const std::string& file); // none in place of an error
    ~Bundle();

    static bool IsPathWithin(std::string_view path); // of something that goes with its bundle
    const List<std::string>& AssetNames() const { return m_names; }
    List<std::string> SceneNames() const;
    bool Contains(std::string_view name) const { return !PathOf(name).empty(); }

    // By full name, with or without extension, or by its last part alone; in any letter case.
    Ptr<Asset> Load(std::string_view name, std::string_view className = {});
    template <class T>
    Ptr<T> Load(std::string_view name)
    {
        return As<T>(Load(name, TypeNameOf<T>()));
    }
    Ptr<AssetLoad> LoadAsync(std::string_view name, std::string_view className = {});

    void Close();
    void DestroyLoadedTemplates(); // their copies stay; all other assets go with their last holder
    bool IsOpen() const { return m_archive != nullptr; }

private:
    static Ptr<Bundle> Make(const Ptr<ZipArchive>& archive, std::string* error);
    static bool ReadContent(std::string_view path, std::string_view extension, std::string* bytes);
    std::string PathOf(std::string_view name) const; // as Content knows it; empty when there is none
    void NoteLoaded(const Ptr<Asset>& asset);

    int m_number = 0;
    Ptr<ZipArchive> m_archive;
    List<std::string> m_names;
    List<Ref<SceneObject>> m_loadedTemplates;
    static const bool s_known;
};

// The asset "AssetBundleManifest": the content hash of each bundle.
class BundleManifest : public Asset {
public:
    explicit BundleManifest(const class Value& hashes);
    Hash128 GetHash(std::string_view bundle) const; // zero for unknown names

private:
    List<std::pair<std::string, Hash128>> m_hashes; // by name
};
