#pragma once
#include "superstars/tooltips/SuperstarTooltip.h"

class Image;
class Text;
class Transform;

// The perks that help a superstar, and what each brings. "Perk" List<Ptr<FlagData>>
class DetailsPerkTooltip : public SuperstarTooltip {
    COMPONENT(DetailsPerkTooltip, SuperstarTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override;

    Ref<Transform> TrainerTileGroup;
    Ref<SceneObject> flagPrefab;
};

// A perk: its icon, and in the tooltip a line for each of its boosts.
class PerkBufflistTile : public Component {
    COMPONENT(PerkBufflistTile, Component)
public:
    void Populate(const std::string& iconPath);
    void PopulateToolTip(const std::string& iconPath, const List<std::string>& descriptions);

    Ref<Image> Iconperk;
    Ref<Text> bonusTiles;
};
// The same with one text.
class PerkBuffListToolTip : public Component {
    COMPONENT(PerkBuffListToolTip, Component)
public:
    void Populate(const std::string& iconPath, const std::string& description);

    Ref<Image> Iconperk;
    Ref<SceneObject> ObjDec;
    Ref<Text> TxtPerkDec;
};
