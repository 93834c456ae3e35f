#include "events/mail/MailRewardRewardItemTileScript.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(MailRewardRewardItemTileScript)
{
    FIELDS(ItemImage, Amount, TPValue, RarityParent, RarityStars, shardFrame, SwagStoreTag, NewRarityStar, TxtNewRarityStar)
}

void MailRewardRewardItemTileScript::PopulateBeltRuneItem(const Value&, float, float) { NOT_BUILT(); }
void MailRewardRewardItemTileScript::PopulateBeltRuneItem(
    const Ptr<BeltGeneratorData>&, const Ptr<BuffRuneGeneratorData>&, const Ptr<RuneData>&, float)
{
    NOT_BUILT();
}
void MailRewardRewardItemTileScript::ShowSwagStoreTag()
{
    if (SwagStoreTag) SwagStoreTag->SetActive(true);
}
