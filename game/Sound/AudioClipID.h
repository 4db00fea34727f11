#pragma once
#include "engine/core/Reflect.h"

namespace Quarlo::Audio {

/// Every sound of the game. The name of a value is the name of its clip in content/sounds.
enum class AudioClipID {
    autorefill_cat_food, auto_clean_poop, auto_no_charges, bath_water, button, button_locked, buying_product,
    catnap_angry, catnap_dissolved, catnap_gas, catnap_hypno, catnap_meow_came_up, catnap_run, catnap_shock,
    catnap_sit, catnap_vibro, davaroz_new_reward, cats_guitar, cats_guitar_no_meow, cat_beatbox, cat_bumped,
    cat_calling_agressive, cat_calling_common, cat_calling_cute, cat_eating_food, cat_fight_hiss, cat_hairbrush,
    cat_in_the_arms, cat_jump, cat_landing, cat_poop, cat_purring, cat_putted, cat_ragewish_running,
    delivery_finished, delivery_started, door_sound, filling_food_bowl, gift_open_davaroz, groundfall,
    hearts_sidepanel_tap, hit_dummy, level_up_appear, lootbox_waiting_idle, music_gameplay_loop, pick_up_cat,
    pick_up_object, points_collect, pool_wish_start, profile_open, racing_finish, racing_start, reward_flight,
    robo_vacuum_off, robo_vacuum_on, shampoo_leak, skin_tab_switch, slide_movement, stop_fight_spray, swing_noise,
    throw_object, tooltip_appear_davaroz, treadmill_start, TV_film, vacuumcleaner_loop, vacuumcleaner_off,
    vacuumcleaner_start, water_flow, water_refill, water_tap, window_closed, window_opened, window_tooltip_open,
    wish_complete, wish_completed, wish_failed, guest_hello, guest_kitty_transfer, heater_on, heater_work,
    kitty_calling_agressive, kitty_calling_common, kitty_calling_cute, kitty_in_the_arms, kitty_purring, kitty_putted,
    kitty_ragewish_running, kitty_wish_completed, knock_knock, open_first_aid, pick_pills, timer_off,
    unlock_maternity_box, kitty_born, capybara_taken, capybara_ragewish, capybara_calling_cute,
    capybara_calling_common, capybara_calling_agressive, capybara_on_hand, dog_eating, raccoon_fight, trash_raccoon
};

const std::string& AudioClipName(AudioClipID id);
std::span<const engine::EnumEntry> DescribeEnum(const AudioClipID*);

}  // namespace Quarlo::Audio

using Quarlo::Audio::AudioClipID;
