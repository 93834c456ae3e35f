#pragma once
#include "engine/core/List.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"
#include "ui/stack/UIScreen.h"

class Button;
class ChapterData;
class Chapter_R46;
class Image;
class MapNodeClass;
class QuestData;
class Text;
class UICSSBonusIconCylinder_R44;
class WrestlerTileScript;

// The panel over the lower part of the campaign's map: who waits at the chosen quest, by which rules and for what, and the button
// that leads there. A node of the map opens it, and shows the next quest in the open one.
//
//     UIManager::Instance()->QueuePush("frontEnd_event_info", New<ScreenInfo>(ScreenInfo{{"MapNodeData", node}})); // a Ptr<MapNodeClass>
class PVEQuestInfoTileScript : public UIScreen {
    COMPONENT(PVEQuestInfoTileScript, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;

    void PopulatePVEPrep(const Ptr<MapNodeClass>& node); // shows that quest, sliding in if need be
    Ptr<QuestData> GetLastSelectedQuest() const;         // none before the first one
    bool IsQuestSelected(std::string_view questId) const;
    bool IsAnyTweenActive() const;
    void CloseEventInfo(bool withProgression); // slides out and stays on the stack; with it the map takes no other choice meanwhile
    void OnSelectNextNode();                   // chooses the quest behind this one on the map

    // What may change while it is open. The first two are for chapters of the server's books, the others for all the rest.
    void UpdateButtonsInEnterBattleSection();
    void UpdateUIRewardSection();
    void UpdateGoButton();
    void UpdateAmbushButton();

    void OnClickGo();
    void OnClickAmbush(); // clears a quest without a fight
    void OnClickRules();

    bool mInfoWindowActive = false;
    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> GuaranteedEranedIcon; // the reward for the first win has been earned

    // Parts of the template
    List<Ref<WrestlerTileScript>> foes;
    List<Ref<SceneObject>> stars;
    Ref<SceneObject> rewards, rewardTilePrefab, entryPrice;
    Ref<Text> title, subtitle, talentText, goLabel, entryAmount;
    Ref<Image> entryIcon;
    Ref<Button> goButton, ambushButton, rulesButton;
    Ref<UICSSBonusIconCylinder_R44> contestBonus;
    List<TorvoBadgeData> mTorvoQuestBadges;

private:
    void ShowFoes();
    void ShowStars();
    void Join(const Chapter_R46& chapter);
    void OpenPreparation();
    Routine OpenAfterReset();
    Ptr<ChapterData> Chapter() const;
    bool IsTicketed() const;
    bool HasJoined() const;

    Ptr<MapNodeClass> m_node;
    bool m_isJoining = false, m_isOpening = false;
};
