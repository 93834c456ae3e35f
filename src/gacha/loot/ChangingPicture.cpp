/*
 * Keeps at most one load under way: Show stops the previous one before it starts the next.
 */
#include "gacha/loot/ChangingPicture.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/ui/Image.h"

void ChangingPicture::Show(const Ref<Image>& image, const std::string& path)
{
    // The same picture is asked for again only while the image shows no sprite.
    if (!image || path.empty() || (image == m_image && path == m_path && image->GetShownSprite())) return;
    Stop();
    m_image = image;
    m_path = path;
    m_load = ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

void ChangingPicture::Stop()
{
    if (m_load == 0) return;
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(m_load, 0));
    if (m_image) ZQXResourceManager::RemoveOdlLoadingIcon(m_image);
}
