#pragma once

/// Why a player sees no adverts. Bits, for Ads::AddNoAdsReasons.
enum class NoAdsReason { Debug = 2, Iap = 4, Reward = 8, Subscription = 16 };
