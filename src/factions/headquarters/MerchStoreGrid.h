#pragma once
#include "engine/scene/Component.h"
#include "factions/headquarters/FactionMerchStoreData.h"

class Text;

// The shelf of the faction's merchandise: new things first, then the best and the cheap ones.
class MerchStoreGrid : public Component {
    COMPONENT(MerchStoreGrid, Component)
public:
    void Populate(const FactionMerchStoreData& store, FactionMerchStoreData::Stock items);

private:
    Ref<Text> sectionTitle, sectionItemCount, instructionText;
    Ref<SceneObject> section, contentParent, itemTemplate, noItemMessage;
};
