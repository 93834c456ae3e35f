#pragma once
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "net/SQServer.h"

class Image;
class Sprite;
class Text;

// A card with the game of this device, or with that of an account elsewhere.
class R41_PlayerData : public Component {
    COMPONENT(R41_PlayerData, Component)
public:
    // `summary`: what the server told of the other game; null for this device.
    void PopulatePlayerData(bool onDevice, const Value& summary, SQServer::LoginType type);
    void Populate(const std::string& name, const std::string& talent, const std::string& level);
    void OnSelected(bool selected);

    void OnFrame() override;

    Ref<Text> txtTalent, txtLevel, txtLevelOnIcon, txtName, txtTitle, txtTimePlay;
    Ref<Text> txtTalent2; // the other game's talent once more
    Ref<Image> imgBg;
    Ptr<Sprite> selectedSprite, unSelectSprite;
    Color selectedColor = {1, 1, 1, 1}, unSelectColor = {1, 1, 1, 1};

private:
    void PopulateFromDevice(SQServer::LoginType type);
    void PopulateFromSummary(const Value& summary, SQServer::LoginType type);

    bool m_isFilled = false, m_isOnDevice = false;
    int m_summaryTalent = 0;
    float m_sinceRefresh = 0;
};
