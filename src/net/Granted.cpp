#include "net/Granted.h"

#include "core/ZQXLocalization.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

bool IsRefused(ICMPMessageType type, std::span<const RefusalText> refusals)
{
    if (!ICMultiplayer::IsRefused(type)) return false;
    auto row = std::ranges::find(refusals, ICMultiplayer::CodeOf(type), &RefusalText::code);
    if (row == refusals.end()) row = std::ranges::find(refusals, 0, &RefusalText::code);
    if (row == refusals.end()) return true;
    if (row->body) Tell(row->title, row->body, row->then);
    if (row->atOnce) row->atOnce();
    return true;
}

ICMultiplayer::Handler Granted(void (*handler)(MessageCursor), std::span<const RefusalText> refusals)
{
    return [handler, refusals](ICMPMessageType type, MessageCursor data) {
        if (!IsRefused(type, refusals)) handler(data);
    };
}

void TellRefusal(int code)
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!SERVER_ERROR"), ZQXLocalization::Fill("!!SERVER_RESPONSE", TranslateErrorCode(code)));
}
