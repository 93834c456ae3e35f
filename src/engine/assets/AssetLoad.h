#pragma once
#include "engine/assets/Asset.h"
#include "engine/core/Promise.h"

#include <string_view>

// An asynchronous load of one asset. It is over in a later frame, also when there is no such asset.
//
//     Ptr<AssetLoad> load = Resources::LoadAsync<Texture>(path);
//     Ptr<Asset> asset = co_await load->Loaded();
class AssetLoad : public Shared {
public:
    AssetLoad(std::string className, std::string path, std::string name);
    void Start();

    bool IsDone() const { return !m_loaded.IsPending(); }
    float GetProgress() const { return IsDone() ? 1 : 0; }
    const Promise<Ptr<Asset>>& Loaded() const { return m_loaded; }
    const Ptr<Asset>& Get(); // of an unfinished load: finishes it here and now
    template <class T>
    Ptr<T> Get()
    {
        return As<T>(Get());
    }

private:
    void Finish();

    std::string m_className, m_path, m_name;
    Promise<Ptr<Asset>> m_loaded;
};
