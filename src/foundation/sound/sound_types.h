#pragma once

#include "engine/core/describe.h"

/// Every sound of the game has a name; the table of sounds says which clip it is.
ENUM(SoundTypes, std::int32_t, None = -1, MenuMusic, IngameMusic, ButtonPress, TooltipPress, TapToClose,
     PrematchOpponentFound, IngameWelcome, PlayerTurn, OpponentTurn, TurnTimeEnding, TurnTimeEnd, BallMenuOpen,
     BallMenuClose, StrikeFx, SplitFX, SpareFx, NiceFx, OpenFX, MissFX, OpponentTurnWarning, BallHitLane,
     BallRollOnLane, BallRollInGutter, BallHitPinSoft, BallHitPinMedium, BallHitPinHard, ThrowBall, SwitchFrameMonitor,
     SelectBallOnLane, AddTotalScore, FPIncrement, FPFinalizeSuccess, FPFinalizeFail, PostGameIncrementPlayerCups,
     PostGameAddExtraCurrency, PostGameAddTotalCurrency, BallRollSpeedUp, PrematchOpponentSearch, MenuSectionScroll,
     RoomPageScroll, RoomMusic, Win, Lose, ItemUpgrade, LuckFX, LuckFXApplied, CritFX, FocusFX, ChestFallDown,
     ChestJump, ChestExplosion, ChestItemShow, WheelOfFortuneSpinning, WheelOfFortuneStop, PremiumPassPurchase,
     EmojiChatBubble, PVEAvatarTransition, PVEWinFX, PVEWinStamp, PVEWinButtonAppear, PVEFail, PVECollectFreeGold,
     SlingshotPullOn)
