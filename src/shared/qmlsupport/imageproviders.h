#pragma once

class QQmlEngine;

namespace velmo::shared {

/// Gives the engine a provider for each of the ImageStrips and "optimized1pixelborderimage" for
/// frames, "lit" for the signs of buttons. The image bundle must be registered by then.
void registerImageProviders(QQmlEngine& engine);

/// Spells with an icon number from here on have no small icon. 0 before the providers are registered.
int spellIconCount();

}
