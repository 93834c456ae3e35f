#include "net/TFServerOp.h"

#include "engine/core/Guard.h"
#include "engine/core/Post.h"
#include "net/LostAnswers.h"

// Nobody can execute it any more, so nobody will hear of a reply.
TFServerOp::~TFServerOp()
{
    if (m_lost) Post([lost = m_lost] { lost(false); });
}

void TFServerOp::Lose(bool wasSent)
{
    Guarded("a request without reply", [&] { std::exchange(m_lost, nullptr)(wasSent); });
    if (wasSent) ICMultiplayerEvent::onAnswerLost();
}
