// The sounds that the game plays by name. The numbers stand in authored data: members are only ever added at
// the end. REUSE1 to REUSE6 are spare places.
#pragma once

#include "engine/data/names.h"

namespace quill {

// clang-format off
NAMED_ENUM(AudioType,
           Enemy_Death, Rocket_Explosion, Barrel_Explosion, Arrow_Shoot, Coins, Level_Stars,
           Grenade_Explosion, Cannon_Enemy_Hit, Cannon_Ball_Hit, Cannon_Rotate, Switch_Weapon,
           Inventory_Error, Wood_Collision, Stone_Collision, Enemy_Alert, Stage_Change, Player_Impact,
           Player_Running, Player_Stop_Running, Out_Of_Ammo, Wooden_Box_explosion, Enemy_Falling,
           Enemy_Sleeps, Enemy_Talking, Enemy_Scared, Giant_Stomp, Ground_Impact, Basic_Bazooka_Shot,
           Cannon_Bazooka_Shot, Grenade_Bazooka_Shot, Grenade_Hit_Stuff, Wood_Destruction,
           Stone_Destruction, Battle_Btn, Jumping_Off, Player_Victory, Smoke_Puff, Revive, Revive2,
           Open_Door, Pop_up, Unlock_Locker, Metal_Hit, Shake_Chest, Drop_Chest_Item, Lightning_Strike,
           Nuke_Bomb_Fall, Bomber_Plane, Skill_Book_Open, Skill_Book_Closed, Burning_Fuse, Mage_Kiss,
           Mage_Thank_You, Mage_Teleportation, Chest_Falling, Cart_Moving, Shield_Activate, Thunder_Storm,
           Ice_Cracked, Giant_Death, Shield_Absorb, Locked_Button, Buy_Button, Nuke_Explosion,
           Meteor_Explosion, Meteor_Falling, Minigun_Start, Minigun_Shot, Minigun_End, Robot_Move,
           Robot_Explosion, Helicopter_Propeller, Tank_Destroyed, Door_Opened, Door_Closed, Fan_Static,
           Digging, Dynamite_Fuse, Cannon_Appear, Cannons_Appear, Tank_Moving, Tank_Repair, Engine_Work,
           Machine_Gun_Shot, Turret_Alert, Musket_Fire, Generator_Explosion, Machine_Damaged,
           Robot_Awaking, Helicopter_Death, Cannon_Rotate_Fast, Car_Move_Forward, Car_Move_Backward,
           Engine_Start, Car_Engine_Work, Flyer_Propeller, Strong_Cannon_Shot, Car_Damage, Car_Death,
           Turret_Death, PlayerLanding, PlayButton, LevelBanner, LevelPanelOpen, EquipWoodItem,
           EquipMetalItem, EquipLightItem, EquipMediumItem, EquipHeavyItem, BazookaEquip_1,
           BazookaEquip_2, BombCount, GasLeak, PlasmaStrike, RicochetSound, RicochetShoot, FishInflate,
           FishDeflate, SharkShoot, GoldenRocketExplosion, MagicShot, MagicFireballBounce, DoomShot,
           FlyingEyeFly, FlyingEyeDie, VolcanoFireball, VolcanoCooldown, LavaFan, DragonAngry, CrystalHit,
           DragonDie, Teleport, EnemySpawn, WizardDie, ElementalDie, MagicExplosion, DemonDeath,
           FireballBounce, FireballShoot, ElementalSpawn, ElementalDamage, GiantDemonDie, DragonDamage,
           ControllableRocketActivated, GiantDamage, ImmortalFuryActivation, BoneHit, VolcanicExplosion,
           VolcanicShoot, OrkAttack, WreckingBallHit, None, SkeletonDeath, SkeletonRunning, ZombieIdle,
           ZombieAttack, ZombieDeath, REUSE5, JellyMoving, JellyShooting, JellyHit, JellyDeath,
           ZombieRamDestroyed, BalloonExplosion, ZombieFalling, ZombieFallLanding, SawHitGround,
           OrkDamaged, OrkDeath, PumpkinWitchFly, REUSE1, PumpkinWitchChargeAttack, PumpkinWitchDamaged,
           PumpkinWitchDeath, JellyBossJumpLand, JellyBossDamaged, JellyBossSplit, JellyBossDeath,
           TreeBossWalk, REUSE2, TreeBossDamaged, TreeBossHit, TreeBossDeath, SkeletonBossSpawn, REUSE3,
           SkeletonBossDamage, SkeletonBossHit, SkeletonBossDeath, PumpkinExplosion, PowerButtonSound,
           Skeleton_Alert, Zombie_Alert, JellyJumpLand, JellyMoving2, SkeletonJumpFall, JellyJump,
           JellyBossJump, SpikedTrap, GroundSpikesSound, SawRolling, SawHitEnemy, ChainHit,
           ProjectileEnterWater, ProjectileExitWater, ObjectEnterWater, BottleShatter, DrinkGulp,
           ActiveGeyser, REUSE4, AquaWizardShoot, LeviathanAppear, LeviathanDeath, LeviathanDamage,
           LeviathanShoot, ParrotExplosion, ParrotFly, ShieldCast, SharkBossStomp, ShipCreak, ShipSink,
           PirateSkeletonWalk, PirateSkeletonDeath, PirateSkeletonDamage, PirateSkeletonShoot,
           WaterBallExplosion, DrunkPirateDamage, AquaWizardAppear, WaterBalloonPop, PirateSkeletonDeath2,
           FishEnterWater, FishExitWater, AquaWizardDeath, SharkBossPrepareShoot, SharkBossShoot,
           SharkBossDeath, AquaWizardDamage, ShipArrival, PirateSkeletonGetAnchor, AirshipDamage,
           AirshipFire, AirshipExplosionStrong, CloudTransformation, CloudThunder, AirWizardSpawn,
           AirWizardShooting, AirWizardProjectileExplode, AirWizardDie, JellyfishIdle, JellyfishDie,
           DroneFly, DroneShoot, REUSE6, DroneDie, HelicopterIdle, HelicopterShooting, HelicopterDamage,
           HelicopterDie, FlyingFishBlink, FlyingFishShoot, FlyingFishDamage, FlyingFishDeath,
           GiantHelicopterDamage, GiantHelicopterIdle, GiantHelicopterDoorsOpen, GiantHelicopterDie,
           FlyingFishAppear, AnnihilationCharge, AnnihilationExplosion, Punch_Explosion, Punch, Frog_Shot,
           Sling_Pull, Bow_Draw, Player_Hurt, Player_Death, Last_Shot)

NAMED_ENUM(PetAudio,
           Bee1, Bee2, Bee3, Bee4, BeeSkill, Reaper1, Reaper2, Reaper3, Reaper4, Reaper5, Reaper6,
           Reaper7, ReaperSkill, Hatter1, Hatter2, Hatter3, Hatter4, Hatter5, Hatter6, Hatter7,
           ToothFairy1, ToothFairy2, ToothFairy3, ToothFairy4, ToothFairySkill, Duck1, Duck2, Duck3,
           Duck4, Duck5, Duck6, DuckShotgun, Lizard1, Lizard2, Lizard3, Lizard4, Lizard5, Phoenix1,
           Phoenix2, Phoenix3, Phoenix4, PhoenixSkill, FireDragon1, FireDragon2, FireDragon3, FireDragon4,
           FireDragonSkill, IceDragon1, IceDragon2, IceDragon3, IceDragon4, IceDragonSkill, Monkey1,
           Monkey2, Monkey3, Monkey4, Monkey5, Pigeon1, Pigeon2, Pigeon3, Pigeon4, Pigeon5, Pigeon6,
           Pigeon7, PigeonSkill, Goblee1, Goblee2, Goblee3, Goblee4, Bat1, Bat2, Bat3, Bat4, BatSkill,
           Chicken1, Chicken2, Chicken3, Chicken4, Frog1, Frog2, Frog3, Frog4, Frog5, FrogTongueLaunch,
           FrogTongueHit, Owl1, Owl2, Owl3, Owl4, OwlSkill, Cat1, Cat2, Cat3, Cat4, Cat5, Cat6, Cat7,
           Snail1, Snail2, Snail3, Snail4, Snail5, Snail6, Snail7, SnailSkillStart, DuckPistol)
// clang-format on

}  // namespace quill
