#pragma once
#include "engine/scene/Component.h"

class AssetLoad;
class Image;

// The face of a player in an image, the same wherever he is seen: servers send none, so the game draws one from his ID.
// It is drawn aside, and only when the image is in a frame: lists also fill rows to measure them.
class PlayerFace : public Component {
    COMPONENT(PlayerFace, Component)
public:
    static void Show(const Ref<Image>& image, const std::string& playerId);

    void OnFrame() override;

private:
    std::string m_playerId;
    Ptr<AssetLoad> m_load; // of a face that the image does not show yet
    bool m_isShown = false;
};
