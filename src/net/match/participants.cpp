#include "net/match/participants.h"

namespace net {

void Participants::TakeSeats(const ServerMessage& message, bool isLocalFirst) {
  Participant first{message.player1Username, message.player1KingSkinId,  message.player1AvatarId,
                    message.player1BorderId, message.player1NameStyleId, message.player1PlateId,
                    message.player1RidozId,  message.player1BoatId,      message.player1VoiceLoadout};
  Participant second{message.player2Username, message.player2KingSkinId,  message.player2AvatarId,
                     message.player2BorderId, message.player2NameStyleId, message.player2PlateId,
                     message.player2RidozId,  message.player2BoatId,      message.player2VoiceLoadout};
  Local = isLocalFirst ? first : second;
  Opponent = isLocalFirst ? second : first;
}

}  // namespace net
