#include "game/play/enemies/bosses/boss_aqua_wizard.h"
#include "game/play/enemies/bosses/bubble_shield.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class AquaWizardTest : public PlayerTest {
 protected:
  AquaWizardTest() {
    Enter();
    Add<SoundManager>();
    Add<LevelProgression>().IsInitialized = true;
    wizard = Assets::Instantiate("AquaWizard", {.position = Vec2{22, -10}})->Get<BossAquaWizard>();
    wizard->enemyDied.Add(this->wizard.Get(), [this] { ++deaths; });
    Run(1);
    LevelEvents::attackedCastleEvent.Raise();
    Run(2.7);
  }

  // A blast reaches the bubble and whoever is in it.
  void Blast() {
    auto& shield = *wizard->GetInChildren<BubbleShield>();
    shield.Damage({});
    wizard->Damage({});
  }

  Ref<BossAquaWizard> wizard;
  int deaths = 0;
};

TEST_F(AquaWizardTest, ABubbleTakesOneBlastForHim) {
  for (int wound = 0; wound < 2; ++wound) {
    SCOPED_TRACE(wound);
    for (int i = 0; i < 100 && !wizard->HasActiveShield(); ++i) Run(0.1);
    ASSERT_TRUE(wizard->HasActiveShield());
    Blast();
    EXPECT_FALSE(wizard->isDead);
    Run(0.3);
    Blast();
    EXPECT_EQ(wizard->isDead, wound == 1);
  }
  EXPECT_EQ(deaths, 0);
  Run(4);  // down the drain
  EXPECT_EQ(deaths, 1);
  EXPECT_FALSE(wizard->GetInChildren<BubbleShield>()->IsActive());
}

TEST_F(AquaWizardTest, WhoeverWaitsIsHit) {
  Player().healthPoints = 1000;
  Run(60);
  EXPECT_LT(Player().healthPoints, 1000);
}

}  // namespace quill
