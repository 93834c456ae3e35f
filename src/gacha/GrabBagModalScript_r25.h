#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "gacha/GrabBagInfo.h"

class CanvasGroup;
class RewardEntry;
class Text;
struct GrabBagRarity;

// Lists what a bag may hold, a section for each rarity.
class GrabBagModalScript_r25 : public Component {
    COMPONENT(GrabBagModalScript_r25, Component)
public:
    void Populate(const Ptr<GrabBagInfo>& bag, const List<GrabBagInfo::PoolGroup>& groups);

    Ref<SceneObject> ScrollRoot, GrabBagItemPrefab;
    Ref<CanvasGroup> ScrollArea; // seen once everything has its place

private:
    Routine ShowWhenLaidOut();
};

// One rarity.
class GrabBagItemController_r25 : public Component {
    COMPONENT(GrabBagItemController_r25, Component)
public:
    static constexpr int MaxItemsInEachRow = 3;

    void Populate(const GrabBagRarity& rarity, const List<GrabBagInfo::PoolGroup>& groups);

    Ref<Text> SectionTitle;
    Ref<SceneObject> ScrollRoot, GrabBagItemRowPrefab;
};

class GrabBagItemRowController_r25 : public Component {
    COMPONENT(GrabBagItemRowController_r25, Component)
public:
    void Populate(const List<Ptr<RewardEntry>>& rewards, const List<GrabBagInfo::PoolGroup>& groups);

    Ref<SceneObject> TilePrefab;
};
