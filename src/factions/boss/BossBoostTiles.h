#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BuffData;
class Image;
class PlayerBoostData;
class Text;
struct ScoutBoostInfo;

// An icon with what it gives in battle, as "+15%". A tap tells more.
class BossBoostTile : public Component {
    COMPONENT(BossBoostTile, Component)
public:
    void OnClickIcon();

protected:
    void Show(const std::string& icon, const Ptr<BuffData>& buff, const std::string& value);

private:
    Ptr<BuffData> m_buff;

    // Parts of the template
    Ref<Image> icon;
    Ref<Text> valueText;
};

// What a boss is strong or weak against.
class FBRoomSlidePlayerBoostTile_R53 : public BossBoostTile {
    COMPONENT(FBRoomSlidePlayerBoostTile_R53, BossBoostTile)
public:
    void Populate(const PlayerBoostData& attribute);
};

// What a scout mission has brought; grey when the player had no part in it.
class FBRoomSlideScoutingBoostTile_R53 : public BossBoostTile {
    COMPONENT(FBRoomSlideScoutingBoostTile_R53, BossBoostTile)
public:
    void InitTileForSetupScreen(const ScoutBoostInfo& boost);
};
