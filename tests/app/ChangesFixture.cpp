#include "tests/app/ChangesFixture.h"

#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Json.h"
#include "net/ICMultiplayer.h"
#include "ui/popups/SimplePopupController.h"

void ChangesFixture::Close()
{
    while (TopScreen() != "frontEnd_main_menu_root") GoBack();
}

void ChangesFixture::Restart()
{
    SpindleStartUpScene::Instance()->ReloadGame();
    ASSERT_TRUE(ReachesFrontEnd());
    BeginDay();
    Settle();
}

void ChangesFixture::AnswerUntilHeard()
{
    Until([] { return !ICMultiplayer::IsBlocked() || SimplePopupController::Instance()->IsActive(); }, 130);
    for (int answers = 0; SimplePopupController::Instance()->IsActive() && answers < 3; ++answers) {
        SimplePopupController::Instance()->OnClickYes();
        Seconds(4);
    }
}

void ChangesFixture::ExpectSameWhateverGetsLost(const std::vector<Change>& changes, const std::vector<Fault>& faults)
{
    const Value fresh = server.Player();
    std::string kept, known;
    for (size_t round = 0; round <= faults.size(); ++round) {
        server.Settle();
        server.Change(fresh.Map());
        Restart();
        for (const auto& [path, make] : changes) {
            const std::string last = Kept();
            if (round > 0) server.Fail(path, faults[round - 1], 2);
            make();
            Seconds(2);
            AnswerUntilHeard();
            EXPECT_FALSE(ICMultiplayer::IsBlocked()) << path;
            server.Heal();
            Settle();
            EXPECT_NE(Kept(), last) << path;
            Close();
        }
        if (round == 0) kept = Kept(), known = Known();
        EXPECT_EQ(Kept(), kept);
        EXPECT_EQ(Known(), known);
        Restart();
        EXPECT_EQ(Known(), known);
    }
}
