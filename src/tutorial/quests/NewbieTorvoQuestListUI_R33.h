#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "ui/stack/UIScreen.h"

class FigurePicture;
class NewbieTorvoQuest_R33;
class NewbieTorvoQuestTile_R33;
class RectTransform;

// All quests of a newcomer.
class NewbieTorvoQuestListUI_R33 : public UIScreen {
    COMPONENT(NewbieTorvoQuestListUI_R33, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    Ref<RectTransform> scrollerContentParent;
    Ref<NewbieTorvoQuestTile_R33> tilePrefab;
    Ref<FigurePicture> greeter;

private:
    void RefreshUI();
    void FocusOnTheActiveQuest();
    void OnClickHelpButton() { Back(); } // the badges lead from here

    List<Ptr<NewbieTorvoQuest_R33>> mTorvoQuestList;
    Map<std::string, Ref<NewbieTorvoQuestTile_R33>> torvoQuestTileDict;
};
