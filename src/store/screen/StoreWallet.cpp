#include "store/screen/StoreWallet.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/HeldOfNeeded.h"

DESCRIBE(StoreWallet) { FIELDS(coins, cash) }

static void Show(const Ref<Text>& label, int64_t& shown, int64_t amount)
{
    if (std::exchange(shown, amount) != amount) Write(label, HeldAmount(amount));
}

void StoreWallet::OnFrame()
{
    const LKResourceData& resources = PlayerInfoScript::Resources();
    Show(coins, m_coins, resources.SoftCurrency());
    Show(cash, m_cash, resources.HardCurrency());
}
