<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en_GB"><context><name></name>
<message id="%1 %2"><source></source><translation>%1 %2</translation></message>
<message id="chat_channel_name_character_tracking"><source></source><translation>Character Tracking</translation></message>
<message id="chat_channel_name_help"><source></source><translation>Help</translation></message>
<message id="chat_channel_name_local_chat"><source></source><translation>Local Chat</translation></message>
<message id="chat_channel_name_loot"><source></source><translation>Loot</translation></message>
<message id="chat_channel_name_npcs"><source></source><translation>NPCs</translation></message>
<message id="chat_channel_name_server_log"><source></source><translation>Server Log</translation></message>
<message id="damagetype_death"><source></source><translation>Death</translation></message>
<message id="damagetype_drowning"><source></source><translation>Drowning</translation></message>
<message id="damagetype_earth"><source></source><translation>Earth</translation></message>
<message id="damagetype_energy"><source></source><translation>Energy</translation></message>
<message id="damagetype_fire"><source></source><translation>Fire</translation></message>
<message id="damagetype_healing"><source></source><translation>Healing</translation></message>
<message id="damagetype_holy"><source></source><translation>Holy</translation></message>
<message id="damagetype_ice"><source></source><translation>Ice</translation></message>
<message id="damagetype_lifeleech"><source></source><translation>Life Leech</translation></message>
<message id="damagetype_manadrain"><source></source><translation>Mana Drain</translation></message>
<message id="damagetype_physical"><source></source><translation>Physical</translation></message>
<message id="dummy_unknown"><source></source><translation>Unknown</translation></message>
<message id="login_button"><source></source><translation>Login</translation></message>
<message id="time_days_hours_and_minutes_short"><source></source><translation>%1d %2h %3min</translation></message>
<message id="time_hours_and_minutes"><source></source><translation>%1 hours %2 minutes</translation></message>
<message id="time_hours_and_minutes_short"><source></source><translation>%1h %2min</translation></message>
<message id="time_minutes"><source></source><translation>%1 minutes</translation></message>
<message id="time_minutes_and_seconds_short"><source></source><translation>%1min %2s</translation></message>
<message id="time_minutes_short"><source></source><translation>%1min</translation></message>
<message id="time_second"><source></source><translation>%1 second</translation></message>
<message id="time_second_short"><source></source><translation>%1s</translation></message>
<message id="time_seconds_plural"><source></source><translation>%1 seconds</translation></message>
</context></TS>
