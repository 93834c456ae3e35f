#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/lists/MultiViewScrollerController.h"

class Button;
class Image;
class RosterInventoryCategoryTileScript;
class Text;
class UIButtonScale;
class WrestlerTileScript;

ENUM(RosterSectionType, Owned = 0, Loot, Find, Coming, Available, RequirementMet, RequirementNotMet, Boost, Link, Selected, OnAMission)

// ---- What the roster's list is made of

// The heading of a section.
class RosterInventorySection : public MultiViewScrollerData {
public:
    using sectionType = RosterSectionType;
    std::string GetPrefabName() const override { return "frontEnd_roster_inventory_section"; }

    std::string sectionName;
    std::string Title;
    int Count = 0;
    sectionType Section = sectionType::Owned;
    std::string LinkBaseSSID;      // the portrait of the superstar whose links are listed
    std::string HeaderDescription; // behind its info button
    std::string tooltipID;         // of the era, stable or boost that the section is about
};

// Four tiles side by side, on tablets five.
class RosterInventoryRow : public MultiViewScrollerData {
public:
    static constexpr float kTileWidth = 168, kSpacing = 16;
    explicit RosterInventoryRow(float width) : width(width) {}
    size_t Tiles() const { return (width + kSpacing) / (kTileWidth + kSpacing) >= 5 ? 5 : 4; }

    float width; // of the list
    using TilePopulateDelegate = Callback<Ref<WrestlerTileScript>, Ptr<WrestlerItem>>;
    std::string GetPrefabName() const override { return "frontEnd_roster_inventory_row"; }

    std::string sectionName;
    List<TilePopulateDelegate> populate; // by place; none leaves it free
    List<Ptr<WrestlerItem>> Wrestlers;
    bool bHeaderIcon = false; // the first place shows what the section is about
    std::string strHeaderTexture, tooltipID, HeaderDescription;
};

// What a section is about, as a row of its own. The roster puts it into the first row of tiles instead.
class RosterInventoryCategory : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_roster_inventory_category_tile"; }
    std::string sectionName;
};

// ---- Their cells

class RosterInventorySectionScript : public Component {
    COMPONENT(RosterInventorySectionScript, Component)
public:
    void Populate(const Ptr<RosterInventorySection>& section);
    void SetUnlimitSelection(bool unlimited) { isUnlimitSelection = unlimited; }
    void OnTapInfo();
    void OnDisabled() override;

    float BaseFontSize = 22, BasePreferredHeight = 36;
    Ref<Button> infoButton;
    Ref<UIButtonScale> infoButtonScale;
    Ref<SceneObject> infoHolder;
    Ref<Text> titleText, amountText;
    Ref<Image> WrestlerImage, SectionImage;
    Ptr<RosterInventorySection> cell;
    bool isUnlimitSelection = false; // a mission that takes as many as the player likes
    std::string Desc;

private:
    void ShowInfoButton(bool on);
};

class RosterInventoryRowScript : public Component {
    COMPONENT(RosterInventoryRowScript, Component)
public:
    void Populate(const Ptr<RosterInventoryRow>& row);
    void OnDestroyed() override;

    List<Ref<SceneObject>> tileParents;
    Ref<SceneObject> wrestlerTilePrefab, categoryTilePrefab, tapToSelect;
    List<Ref<WrestlerTileScript>> WrestlerTiles; // made when first needed
    Ref<RosterInventoryCategoryTileScript> CategoryTile;
    Ptr<RosterInventoryRow> cell;

private:
    void ShowCategory(const RosterInventoryRow& row);
    void SpreadPlaces(const RosterInventoryRow& row) const;
    Ref<WrestlerTileScript> TileAt(size_t place);
};

class RosterInventoryCategoryTileScript : public Component {
    COMPONENT(RosterInventoryCategoryTileScript, Component)
public:
    void OnTap();

    Ref<Image> icon;
    std::string Desc, tooltipID;
};
