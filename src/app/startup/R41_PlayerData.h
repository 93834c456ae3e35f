#pragma once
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
    void OnSelected(bool selected);

    Ref<Text> txtTalent, txtLevel, txtLevelOnIcon, txtName, txtTitle, txtTimePlay;
    Ref<Image> imgBg;
    Ptr<Sprite> selectedSprite, unSelectSprite;

private:
    void Populate(const std::string& name, int talent, int level);
};
