#include "social/PlayerFace.h"

#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(PlayerFace) {}

void PlayerFace::Show(const Ref<Image>& image, const std::string& playerId)
{
    if (!image) return;
    PlayerFace& face = image->GetObject().GetOrAddComponent<PlayerFace>();
    if (face.m_playerId == playerId) return;
    face.m_playerId = playerId;
    face.m_load = nullptr;
    face.m_isShown = false;
    image->SetComponentEnabled(false); // not somebody else's face meanwhile
}

void PlayerFace::OnFrame()
{
    if (m_isShown) return;
    if (!m_load) m_load = Resources::LoadAsync<Sprite>("UI/WrestlersPortraitBig/" + m_playerId);
    if (!m_load->IsDone()) return;
    const Ref<Image> image = GetComponent<Image>();
    image->SetSprite(As<Sprite>(m_load->Get()));
    image->SetComponentEnabled(true);
    m_isShown = true;
    m_load = nullptr;
}
