#pragma once
/// Names that several features share: keys of the saved game and parts of them, terms of texts, animation states. Never
/// change the text of a key, or players lose what is saved under it.
struct StringConstants {
    // Pets and their names
    static constexpr const char* NUM_OPENED_PETS = "NumOpenedCats";                       // int
    static constexpr const char* NUM_OPENED_PETS_PERSISTENT = "NumOpenedCatsPersistent";  // int
    static constexpr const char* PET_OPENED_ID = "OpenedCatName";                         // this + index
    static constexpr const char* PET_OPENED_ID_PERSISTENT = "OpenedCatNamePersistent";    // this + index
    static constexpr const char* PET_DEFAULT_ID = "DefaultCat";                           // id part of the default pets
    static constexpr const char* PET_UNBOXED = "PetUnboxed";                              // this + pet id
    static constexpr const char* PET_USE_ANOTHER_NAME = "ANOTHER_NAME";                   // this + pet id
    static constexpr const char* PET_STATUS_INDEX = "PetStatusIndex";                     // this + "_" + pet id
    static constexpr const char* PET_STATUS_DATA = "PetStatusData";                       // this + "_" + pet id
    static constexpr const char* PET_GIVENNAME = "name_pet";                              // this + pet id
    static constexpr const char* PET_AFFECTION = "PetAffection";                          // this + pet id
    static constexpr const char* CM_LASTTIMESAVE = "CM_LastTimeSave";
    static constexpr const char* PET_NEW_VISIBLE_KEY = "_wardrobe_visible";  // pet id + this
    static constexpr const char* PET_PLACE_SAVELOAD_KEY = "PetPlace";        // this + pet id
    static constexpr const char* FAT_PET_ID = "name_pet22";                  // a pet id

    // Terms of the warnings about a new name
    static constexpr const char* symbolLimitCautionKey = "UI/change_nameWarning_length";   // too long; {0} is the limit
    static constexpr const char* sameNameCautionKey = "UI/change_nameWarning_nochanges";   // the old name
    static constexpr const char* emptyNameCautionKey = "UI/change_nameWarning_empty";      // empty or blank
    static constexpr const char* oneCharNameCautionKey = "UI/change_nameWarning_letters";  // space first, or no letters

    // Deliveries and rewards
    static constexpr const char* NUMBER_OF_ACTIVE_DELIVERIES = "ActiveDeliveriesNum";  // int
    static constexpr const char* DELIVERY_REWARD_ID = "DeliveryRewardId";              // this + delivery index
    static constexpr const char* DELIVERY_TIME = "DeliveryTime";                       // this + delivery index
    static constexpr const char* INIT_TIME_SEC = "InitialTimeSec";                     // this + delivery index
    static constexpr const char* SILENT_STATE = "DeliverySilent";                      // this + delivery index
    static constexpr const char* IS_REWARD_CLAIMED = "IsRewardClaimed";                // this + reward id
    static constexpr const char* KEY_CLAIM = "claimed";                                // calendar key:this:day index
    static constexpr const char* KEY_CLAIMED_TIME = "claimedTime";                     // calendar key:this
    static constexpr const char* KEY_FIRST_LAUNCH = "firstLaunch";                     // calendar key:this
    static constexpr const char* PROGRESSION_KEY = "NextPetProgress";                  // int

    // Subscription, premium offer, no adverts
    static constexpr const char* KEY_IAP_IS_BOUGHT = "SubscribeMenu_was_bought_once";
    static constexpr const char* KEY_SUBSCRIBE_FIRST_SESSION = "FIRST_SESSION_SUBSCRIBE";
    static constexpr const char* KEY_CLAIMED_DAYS_COUNT = "claimedDaysCount";                // subscription key:this
    static constexpr const char* KEY_PURCHASED_TIME = "purchaisedTime";                      // subscription key:this
    static constexpr const char* KEY_EXPIRE_DATE = "expireDateTime";                         // subscription key:this
    static constexpr const char* KEY_SUBSCRIBE_DURATION = "subscribeDurtion";                // subscription key:this
    static constexpr const char* PREMIUM_PURCHASED_KEY = "PremiumOffer:Purchased";           // int
    static constexpr const char* PREMIUM_LAST_REWARD_KEY = "PremiumOffer:LastRewardDate";    // text
    static constexpr const char* PREMIUM_CLAIMED_DAYS_KEY = "PREMIUM_CLAIMED_DAYS_KEY";      // int
    static constexpr const char* PREMIUM_PURCHASED_DATE_KEY = "PREMIUM_PURCHASED_DATE_KEY";  // text
    static constexpr const char* NOADS_COUNT_SAVEKEY = "NoAdsWatchAdCount";                  // int
    static constexpr const char* REALTIME_TIMER_KEY = "NoAdsAdRewardSystem_NoAdsAdTimer";    // timer key
    static constexpr const char* AB_TEST_KEY = "noads_ad_reward_count";                      // id of a local A/B test
    static constexpr const char* GAME_STATE_GAME = "Game";                                   // game-state name

    // Activities and household items
    static constexpr const char* ACTIVITY_ACTIVE = "ActivityActive";  // this + activity name
    static constexpr const char* ActivityActive = "ActivityActive";   // this + activity name
    static constexpr const char* KEY_CHARGES = "charges left";        // device key:this
    static constexpr const char* KEY_GUITAR_ACTIVE = "GuitarActive";  // int
    static constexpr const char* KEY_DUMMY_ACTIVE = "DummyActive";    // int
    static constexpr const char* TimerStartTimeKey = "TimerStartTime";
    static constexpr const char* TimerAdWatchedTimeKey = "TimerAdWatchedTime";
    static constexpr const char* GameStateName = "Game";               // game-state name
    static constexpr const char* FISH_OPEN = "fish_open_";             // this + fish name, preferences store
    static constexpr const char* AQUARIUM_STATUS = "aquarium_status";  // in the preferences store

    // Wardrobe
    static constexpr const char* STATUS_KEY = "_status";                         // item id + this
    static constexpr const char* ITEM_SEEN_KEY = "_saw";                         // item id + this
    static constexpr const char* KEY_FIRST_SHOW = "show_first_time";             // item id + this
    static constexpr const char* WARDROBE_CHARACTER_PLAYER_CLASS = "Ravidoduz";  // character class of the park player
    static constexpr const char* WARDROBE_CHARACTERS_UI_LAYER = "WardrobeUI";    // physics layer of characters in menus

    // Park, emojis, tutorials, language
    static constexpr const char* NUM_OPENED_EMOJIES = "NumOpenedEmojies";          // int
    static constexpr const char* OPENED_EMOJI_IND = "OpenedEmojiInd";              // this + index
    static constexpr const char* RAVIDODUZ_PROGRESSION_KEY = "RavidoduzProgress";  // progression key of the park player
    static constexpr const char* RAVIDODUZ_GO_TO_PARK = "GoToParkHint";            // int
    static constexpr const char* RAVIDODUZ_TEST_EVENT = "TestRavidoduzsEvent";     // int
    static constexpr const char* FIRST_TUTORIAL_KEY = "ControlsTutorDone";         // int
    static constexpr const char* SKIPPING_TUTORIAL = "SkippingTutorial";           // int, also in the preferences store
    static constexpr const char* SocialMedia = "SocialMediaNotify";                // int
    static constexpr const char* KEY_WISHE_TEMPLATES = "WishesTemplates";          // JSON: FirstWishesPreparer:this
    static constexpr const char* LANGUAGE_KEY = "language_key";                    // in the preferences store

    // Texts, animations, navigation, layers, analytics
    static constexpr const char* SYMBOL_VALUE = "%%";                             // in texts: a pet's name, or a price
    static constexpr const char* SYMBOL_HEART_VALUE = "%%H";                      // of hearts, in the club's terms
    static constexpr const char* SYMBOL_TICKETS_VALUE = "%%T";                    // of tickets, in the club's terms
    static constexpr const char* prefixHKey = "UI/hours_short";                   // term of the hours suffix
    static constexpr const char* prefixMKey = "UI/minutes_short";                 // term of the minutes suffix
    static constexpr const char* prefixSKey = "UI/seconds_short";                 // term of the seconds suffix
    static constexpr const char* strSpace = " ";                                  // after each unit of a duration
    static constexpr const char* ANIMATION_STAY = "Stay";                         // animation state of reward props
    static constexpr const char* ANIMATION_OPEN = "Open";                         // animation state of reward props
    static constexpr const char* IDLE_ANIMATION = "Idle";                         // animation state of menu characters
    static constexpr const char* PLAY_ANIMATION = "Play";                         // animation state of menu characters
    static constexpr const char* CatAgentName = "Cat";                            // navigation agent of pets
    static constexpr const char* CatnapAgentName = "Catnap";                      // navigation agent of the creature
    static constexpr const char* PlayerPhysicsLayer = "Player";                   // physics layer of the player
    static constexpr const char* KittenBirthAnalyticsRootEvent = "kitten_birth";  // analytics event of the kitten story

    // Not used any more, but older saved games may contain them: do not give them another meaning.
    static constexpr const char* SYMBOL_BADGE_VALUE = "%%B";
    static constexpr const char* NO_ADS_REASON_AD_REWARD = "noads_reason_ad_reward";
    static constexpr const char* NO_ADS_REASON_SUBSCRIBE = "no_ads_subscribe";
    static constexpr const char* NO_ADS_NO_HEARTS_REASON_SUBSCRIBE = "no_ads_no_hearts_subscribe";
    static constexpr const char* KEY_FIRST_SHOW2 = "wardrobe:opened_first_time";
    static constexpr const char* PET_VISIBLE_KEY = "isVisible";
    static constexpr const char* KEY_KNOWN_ORDER = "KEY_KNOWN_ORDER";
    static constexpr const char* KEY_CURRENT_TEMPLATE_INDEX = "CurrentTemplateIndex";
    static constexpr const char* strFormat = "{00:D0}";
    static constexpr int nameSymbolCount = 11;
};
