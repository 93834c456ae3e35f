#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class ConsumableData;
class ConsumableTileScript;
class Text;
class WrestlerItem;
enum class ConsumableTileMode : int;

// Where the player chooses which consumables come along: three places, and below them all that he owns. "frontEnd_consumables_slot".
// "continue_action" runs once the choice is confirmed; "joined_wrestler" is who fights, if it is not the campaign's line-up.
class ConsumablesSlotController : public UIScreen {
    COMPONENT(ConsumablesSlotController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void Home() override; // somebody who is expected in a lobby stays

    void PickPlace(int place);             // once more empties it
    void PickOwned(const std::string& id); // goes into the chosen place
    void OnClickConfirm();
    void OnClickStore();

    // Parts of the template
    List<Ref<ConsumableTileScript>> places;
    Ref<SceneObject> owned, tilePrefab, nothing;
    Ref<Text> title, words;

private:
    void Populate();
    void Fill(const Ref<ConsumableTileScript>& tile, const Ptr<ConsumableData>& row, ConsumableTileMode mode, int place) const;
    void Describe(const std::string& id);
    void OpenStore(bool success);

    List<std::string> m_chosen;
    int m_place = 0;
    Callback<> m_continue;
    Ptr<WrestlerItem> m_fighter;
    bool m_isFromLobby = false;
};
