<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en_GB"><context><name></name>
<message id="login_button"><source></source><translation>Login</translation></message>
</context></TS>
