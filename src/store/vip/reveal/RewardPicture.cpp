#include "store/vip/reveal/RewardPicture.h"

#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "items/AsReceived.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

void RewardPicture::Show(const Ptr<RewardEntry>& reward) const
{
    const Ptr<WrestlerData> superstar = reward->GetRecruit();
    const bool isBeltOrRune = reward->IsBeltRuneGenerator() || reward->GetItemType() == InventoryItemType::BeltItem ||
                              reward->GetItemType() == InventoryItemType::RuneItem;
    const bool hasPoster = superstar && poster;
    Switch(item, !hasPoster && !isBeltOrRune);
    Switch(poster, hasPoster);
    Switch(shardFrame, reward->IsShard());
    Empty(beltRuneParent);
    if (isBeltOrRune && beltRuneParent && ItemManager::Instance()) {
        const Ref<SceneObject> tile = ItemManager::Instance()->PopulateItemPanel(beltRuneParent, reward, {});
        if (tile) tile->GetTransform().SetLocalScale({beltRuneScale, beltRuneScale, 1});
    } else if (hasPoster) {
        VipUltil_R25::LoadImage(reward, posterPicture);
        Write(name, superstar->Name());
        Write(nickname, superstar->Title());
    } else {
        VipUltil_R25::LoadImage(reward, picture);
        VipUltil_R25::ShowItemAmount(amount, reward->itemID, int(AmountReceived(*reward)));
    }
}
