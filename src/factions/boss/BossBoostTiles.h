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
    void Show(const std::string& icon, const Ptr<BuffData>& buff, const std::string& value, const std::string& more = "");

private:
    std::string m_words;

    // Parts of the template
    Ref<Image> icon;
    Ref<Text> valueText;
};

// What a boss is strong or weak against.
class FBRoomSlidePlayerBoostTile_R53 : public BossBoostTile {
    COMPONENT(FBRoomSlidePlayerBoostTile_R53, BossBoostTile)
public:
    enum class Level { IsKnown, IsTold }; // from which boss on it counts
    void Populate(const PlayerBoostData& attribute, Level level = Level::IsKnown);

private:
    Ref<SceneObject> m_BuffEffective_go, m_BuffWeak_go; // for the player's good, or not
    Ref<Text> unlockLevelTxt;
};

// What a scout mission has brought; grey when the player had no part in it.
class FBRoomSlideScoutingBoostTile_R53 : public BossBoostTile {
    COMPONENT(FBRoomSlideScoutingBoostTile_R53, BossBoostTile)
public:
    void Populate(const ScoutBoostInfo& boost);               // as strong as it is now
    void InitTileForSetupScreen(const ScoutBoostInfo& boost); // a missing one: as strong as it could have been

private:
    void Show(const ScoutBoostInfo& boost, const std::string& value);
};
