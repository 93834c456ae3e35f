#include "ui/RewardTileScript.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"

DESCRIBE(RewardTileScript) { FIELDS(RewardImage, AmountText, TileMode) }

void RewardTileScript::Populate(const RewardEntry& reward)
{
    reward.LoadItemTextureToImage(RewardImage);
    SetAmountText(std::to_string(reward.GetItemCount()));
}
void RewardTileScript::SetAmountText(const std::string& text)
{
    if (AmountText) AmountText->SetText(text);
}
