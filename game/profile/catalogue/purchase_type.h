// All products of the in-app store. The numbers are saved, so they must never change.
#pragma once

#include "engine/data/names.h"

namespace quill {

// clang-format off
NAMED_ENUM(PurchaseType,
           NotDefined = 0, NoAds = 90,
           SiegeMasterPack = 500, SpecialistPack = 510, CommandoPack = 520, ApocalypsePack = 530,
           AssaultPack = 540, DestructionPack = 550, PlasmaPack = 560, MagicPack = 570,
           blast_trooper_1 = 571, blast_trooper_2 = 572, oblivion_pack_1 = 573, oblivion_pack_2 = 574,
           hero_pack_1 = 575, hero_pack_2 = 576, wrecker_pack_1 = 577, wrecker_pack_2 = 578,
           space_welder_1 = 579, space_welder_2 = 580, strike_pack_1 = 581, strike_pack_2 = 582,
           force_pack_1 = 583, force_pack_2 = 584, blast_pack_1 = 585, blast_pack_2 = 586,
           impulse_pack_1 = 587, impulse_pack_2 = 588,
           crystal_chest_1 = 589, crystal_chest_2 = 590, crystal_mountain_1 = 591, crystal_mountain_2 = 592,
           crystals_for_1 = 593, crystals_for_3 = 594, crystals_for_4 = 595, crystals_for_6 = 596,
           crystals_for_7 = 597, crystals_for_8 = 598, crystals_for_25 = 599, crystals_for_40 = 600,
           crystals_for_50 = 601, crystals_for_100 = 602, crystals_for_5_discount = 603,
           crystals_for_6_discount = 604, crystals_for_8_discount = 605, crystals_for_9_discount = 606,
           crystals_for_15_discount = 607, crystals_for_19_99_discount = 608, crystals_for_30_discount = 609,
           crystals_for_40_discount = 610,
           Price_7_99 = 900, Price_49_99 = 910, Price_14_99 = 920,
           CrystalsFor2 = 1100, CrystalsFor5 = 1110, CrystalsFor10 = 1120, CrystalsFor15 = 1130,
           CrystalsFor20 = 1140, CrystalsFor30 = 1150, CrystalsFor10DSC = 1160, CrystalsFor20DSC = 1170,
           StoneCannonBazookaExpensive = 2010, StoneCannonBazookaCheap = 2020, GrenadeBazookaExpensive = 2030,
           GrenadeBazookaCheap = 2040, ControllableRocketExpensive = 2050, ControllableRocketCheap = 2060,
           RapidStrikeExpensive = 2070, RapidStrikeCheap = 2080, BouncingGrenadeExpensive = 2090,
           BouncingGrenadeCheap = 2100, ClusterGrenadeExpensive = 2110, ClusterGrenadeCheap = 2120,
           DiggingBazookaExpensive = 2130, DiggingBazookaCheap = 2140, ArmorPiercingExpensive = 2150,
           ArmorPiercingCheap = 2160, NotUsed = 2170, CannonBazookaCheap = 2180, NotUsed2 = 2190,
           SmartBazookaCheap = 2200, NotUsed3 = 2210, QuadroBazookaCheap = 2220, MinigunExpensive = 2230,
           MinigunCheap = 2240, NotUsed4 = 2250, MiniNukeBazookaCheap = 2260, PirateCannonExpensive = 2270,
           PirateCannonCheap = 2280, PoisonBazookaExpensive = 2290, PoisonBazookaCheap = 2300,
           BatstormBazookaExpensive = 2310, BatstormBazookaCheap = 2320, DetonatorBazookaExpensive = 2330,
           DetonatorBazookaCheap = 2340, SharkgunExpensive = 2350, SharkgunCheap = 2360,
           RicochetBazookaExpensive = 2370, RicochetBazookaCheap = 2380, PlasmaLauncherExpensive = 2390,
           PlasmaLauncherCheap = 2400, MagicBazookaExpensive = 2410, MagicBazookaCheap = 2420,
           GoldenBazookaExpensive = 2430, GoldenBazookaCheap = 2440,
           MeteoriteExpensive = 3010, MeteoriteCheap = 3020, AimAssistExpensive = 3030, AimAssistCheap = 3040,
           BombardmentExpensive = 3050, BombardmentCheap = 3060, EnergyShieldExpensive = 3070,
           EnergyShieldCheap = 3080, NapalmExpensive = 3090, NapalmCheap = 3100, ThunderStormExpensive = 3110,
           ThunderStormCheap = 3120, BunkerBombExpensive = 3130, BunkerBombCheap = 3140, NukeExpensive = 3150,
           NukeCheap = 3160,
           GobleePack = 4010, DuoPetsPack = 4020, PrincessPack = 4030,
           MonthlySubscription = 10000, ThreeMonthlySubscription = 10010, YearlySubscription = 10020)
// clang-format on

}  // namespace quill
