#pragma once
#include "ui/stack/UIScreen.h"

class FactionFeudData;
class FactionInventorySourceData;
class Image;
class Text;

// What a faction gathers for its next tier, from common to epic.
inline constexpr struct {
    const char *id, *name, *description;
} kFactionUpgradeItems[] = {
    {"FactionUpgradeToken_Common", "!!FACTION_UPGRADE_TOKEN_COMMON", "!!FACTION_UPGRADE_TOKEN_COMMON_DESC"},
    {"FactionUpgradeToken_Rare", "!!FACTION_UPGRADE_TOKEN_RARE", "!!FACTION_UPGRADE_TOKEN_RARE_DESC"},
    {"FactionUpgradeToken_Epic", "!!FACTION_UPGRADE_TOKEN_EPIC", "!!FACTION_UPGRADE_TOKEN_EPIC_DESC"},
};

enum class FactionItemRedirectType { Unknown = 0, FactionFeud, FactionRBEvent, HeadOfficeLockbox };

// A place where such items can be won now. It goes when its time is over.
class FactionItemsRedirectEntry : public Component {
    COMPONENT(FactionItemsRedirectEntry, Component)
public:
    using Sources = List<Ptr<FactionInventorySourceData>>;
    void Populate(FactionItemRedirectType type, const Sources& sources);
    void OnclickGo();

private:
    std::string GetRange() const; // of ranks that win some
    void ShowTime();

    Ref<Text> locationNameText, locationDescriptionText;
    Ref<SceneObject> goButton;
    FactionItemRedirectType _cachedRedirectType = FactionItemRedirectType::Unknown;
    Sources _cachedSourceData;
};

// What the player's faction has gathered for its next tier, and where there is more. Parameters: "selectedItem", from 0 to 2, and
// "allianceData", the faction that is being looked at.
class FactionItemsRedirectUIController : public UIScreen {
    COMPONENT(FactionItemsRedirectUIController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void SetSelectedToken(int item);
    void OnClickClose() { CloseScreen(); }

private:
    Ref<SceneObject> entryTemplate, contentParent;
    List<Ref<Image>> ticketIcons;
    List<Ref<Text>> ticketValues;
    List<Ref<SceneObject>> selectedFX;
    Ref<Text> itemNameText, itemDescriptionText;
    Ref<SceneObject> noSource, viewModeObject; // the latter for another faction
};
