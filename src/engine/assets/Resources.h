#pragma once
#include "engine/assets/AssetLoad.h"
#include "engine/core/ClassInfo.h"
#include "engine/scene/SceneObject.h"

// The assets that the game ships, by path without extension and by kind. None for missing ones.
//
//     Ptr<Texture> icon = Resources::Load<Texture>("UI/Icons/Coin");
class Resources {
public:
    // Without a kind, the first that has a file: picture, sound, template.
    static Ptr<Asset> Load(std::string_view path, std::string_view className = {});
    template <class T>
    static Ptr<T> Load(std::string_view path)
    {
        return As<T>(Load(path, TypeNameOf<T>()));
    }
    static Ptr<AssetLoad> LoadAsync(std::string_view path, std::string_view className = {});
    template <class T>
    static Ptr<AssetLoad> LoadAsync(std::string_view path)
    {
        return LoadAsync(path, TypeNameOf<T>());
    }

    // Forgets what nobody holds any more, in a later frame.
    static Promise<> FreeUnused();
};

// A template as an asset, for those who load things without knowing their kind.
class TemplateAsset : public Asset {
public:
    TemplateAsset(std::string name, Ref<SceneObject> root) : Asset(std::move(name)), m_root(std::move(root)) {}
    const Ref<SceneObject>& GetRoot() const { return m_root; }

private:
    Ref<SceneObject> m_root;
};
