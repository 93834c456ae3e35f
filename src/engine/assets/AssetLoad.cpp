#include "engine/assets/AssetLoad.h"

#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Guard.h"
#include "engine/core/Post.h"
#include "engine/core/Worker.h"

AssetLoad::AssetLoad(std::string className, std::string path, std::string name)
    : m_className(std::move(className)), m_path(std::move(path)), m_name(std::move(name))
{
}

// Unpacking a picture or a sound takes long, so that happens aside; all else must be made on the main thread.
void AssetLoad::Start()
{
    const Ptr<AssetLoad> self = Self(this);
    m_loaded.FinishBy([weak = Weak<AssetLoad>(self)] {
        if (Ptr<AssetLoad> load = weak.Lock()) load->Finish();
    });
    const std::string unpacked = m_className == "Sprite" ? "Texture" : m_className;
    if ((unpacked != "Texture" && unpacked != "AudioClip") || Content::IsKept(unpacked, m_path)) return Post([self] { self->Finish(); });

    auto made = std::make_shared<Ptr<Asset>>();
    RunOnPool([made, unpacked, path = m_path] { *made = Content::Make(unpacked, path); }).Finally([self, made, unpacked] {
        if (!self->IsDone() && *made) Content::Keep(unpacked, self->m_path, *made);
        self->Finish();
    });
}

const Ptr<Asset>& AssetLoad::Get()
{
    Finish();
    return m_loaded.Get();
}

void AssetLoad::Finish()
{
    if (IsDone()) return;
    Ptr<Asset> asset;
    Guarded(m_path, [&] { asset = Resources::Load(m_path, m_className); });
    if (asset && !m_name.empty()) asset->SetName(m_name);
    m_loaded.Resolve(asset);
}
