#pragma once
#include "engine/core/Map.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class ShardConvertTabController;
class ShardsSeekingController_R56;
class UITabManager;

// Turns shards of other superstars into those that one needs to evolve; a second tab tells where more can be found.
// Once the player has confirmed, it closes, and the details page of the hub evolves the superstar.
class ShardConversionPopupController : public UIScreen {
    COMPONENT(ShardConversionPopupController, UIScreen)
public:
    static constexpr char PREFAB_NAME[] = "shards_conversion_popup_r56";
    static constexpr char SS_Key[] = "SS_Key";             // the superstar
    static constexpr char Tutorial_Key[] = "Tutorial_Key"; // true: a tutorial has led here

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void CloseScreen() override;
    void Back() override { CloseScreen(); }
    void OnFocus() override;
    void OnLostFocus() override;

    void OnClickConvertTab();
    void OnClickFoundInTab();
    void BeginEvo(Map<std::string, int> byID, Map<Ptr<WrestlerItem>, int> bySuperstar); // closes

    // Parts of the template
    Ref<ShardsSeekingController_R56> shardsSeekingTab;
    Ref<ShardConvertTabController> shardConvertTab;
    Ref<UITabManager> tabs;
    bool isOpenFromTut = false;

private:
    void CloseNow();

    Ptr<WrestlerItem> mCurrentWrestler;
    bool shouldEvo = false;
    Map<std::string, int> shardConvertData;
    Map<Ptr<WrestlerItem>, int> tempConvertData;
};
