#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class BossItem;
class BossRewardsOnce;
class BossStyleLevels;
class Button;
class FBLineupBossInfoController_R53;
class FBLobbyUI_R53;
class FBRoomSlidePlayerBoostTile_R53;
class Text;
class UITweenController;

// A boss's attribute on the form. One that the player meets for the first time pops up.
class FBCreateRoomAttributeTile_R53 : public Component {
    COMPONENT(FBCreateRoomAttributeTile_R53, Component)
public:
    void PopulateInCreateRoom(const std::string& attributeId, bool isNewlyUnlocked); // an empty id: none here

private:
    Ref<FBRoomSlidePlayerBoostTile_R53> tile;
    Ref<SceneObject> disableInCreateRoom;
    Ref<UITweenController> unlockBattleAttributesAC;
};

// The form for a new room: the player chooses the level of its boss, and sees what beating it brings.
class FBCreateRoom_R53 : public Component {
    COMPONENT(FBCreateRoom_R53, Component)
public:
    void Show();
    void OnChangeBossDiff(int delta);
    void OnClickCancel();
    void OnClickCreate();
    void WrestlerSelectCallback(const Ptr<WrestlerItem>& superstar);

    Ref<FBLobbyUI_R53> lobbyUI;

private:
    void ShowLevel();
    void ShowUnlockBattleAttributes(const BossItem& boss);

    int highestBossDiff = 1; // that he may choose
    int selectedBossDiff = 1;

    // Parts of the template
    Ref<FBLineupBossInfoController_R53> bossInfo;
    Ref<Text> m_BossDiffValue_txt;
    Ref<SceneObject> m_MinusGrayOut_go, m_PlusGrayOut_go;
    List<Ref<FBCreateRoomAttributeTile_R53>> battleAttributeTiles;
    Ref<BossStyleLevels> highestLevels;
    Ref<BossRewardsOnce> rewards;
    Ref<Button> createButton;
    Ptr<AudioClip> showAudioClip;
};
