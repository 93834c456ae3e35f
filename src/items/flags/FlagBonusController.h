#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class BoostItem;
class RectTransform;
class Text;
class UITweenController;
class UserFlagData;

// The boosts of a flag, a line for each. Lists also measure their rows with it.
class FlagBonusController : public Component {
    COMPONENT(FlagBonusController, Component)
public:
    static std::string Describe(const BoostItem& boost); // with its value in colour

    void Populate(const List<Ptr<BoostItem>>& boosts);
    float GetHeight() const;                    // after filling
    float MeasureRow(const UserFlagData& flag); // the height of a list's row that shows this flag

    Ref<RectTransform> thisRect;
    List<Ref<Text>> bonusTiles; // at least one; it is copied when there are too few
};

// One boost.
class FlagBonusTile : public Component {
    COMPONENT(FlagBonusTile, Component)
public:
    void Populate(const Ptr<BoostItem>& shown);

    Ref<Text> bonusDesc;
    Ptr<BoostItem> boost;
};

// One boost after an upgrade: it opens as it was before, and then rises.
class FlagBonusTileUpgraded : public Component {
    COMPONENT(FlagBonusTileUpgraded, Component)
public:
    Routine Populate(Ptr<BoostItem> newBoost, Ptr<BoostItem> currentBoost); // without a current one it is new
    void playNewIconRepeat();                                               // every three seconds
    void playNewIcon();
    void playValueUp();

    // Parts of the template
    Ref<Text> bonusDesc, TextBonusOldBoost; // the second: by how much
    Ref<UITweenController> TweenOpen, TweenOpenNew, TweenNewIconRepeat, TweenBonusOldBoost;

    bool isPlayValueUp = false;
    std::string upgradedStr;
};

// The boosts of a higher level.
class BonusTierFlagInfo : public Component {
    COMPONENT(BonusTierFlagInfo, Component)
public:
    void Populate(const UserFlagData& flag, bool isFirst); // the next level is wider than those behind it

    // Parts of the template
    Ref<SceneObject> parentObject, bonusTilePrefab;
    Ref<Text> LevelText;
};
