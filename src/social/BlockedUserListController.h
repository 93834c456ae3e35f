#pragma once
#include "ui/stack/UIScreen.h"

class LRUIBlockedUserItem;

// Whom the player has blocked. A press on one lets him speak again.
class BlockedUserListController : public UIScreen {
    COMPONENT(BlockedUserListController, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnDestroyed() override;
    void OnClickBack() { CloseScreen(); }

private:
    void Populate();
    void OnUserChanged(const std::string&) { Populate(); }

    Ref<SceneObject> ScrollView; // holds the rows
    Ref<SceneObject> TemplateBlockedUserEntry, empty;
};
