import QtQuick 2.15
import "qrc:/qmlcomponents"

QtObject {
    enum DialogState { Conditions, Configuration, Confirmation }
    /// What the player is picking for the auction.
    enum ConfigurationState { None, MinimumBid, AuctionEnd, Items, Highlights }
}
