-- A store of format 0, with a record of each kind that has changed since.
CREATE TABLE doc(kind TEXT, id TEXT, json TEXT, PRIMARY KEY(kind, id));
INSERT INTO doc VALUES
  ('secret', 'tokens', '{"key":"key"}'),
  ('stocked', 'puzzles', 'true'),
  ('account', 'ann', '{"sub":"ann"}'),
  ('user', 'broken', '{"username":'),
  ('user', 'ann', '{"username":"Ann","gold":70,"completedPuzzles":{"off3":2,"not an id":3},"id":"ann"}'),
  ('user', 'bob', '{"username":"Bob","avatarId":"owl","completedPuzzles":{},"id":"bob"}'),
  ('ties of ann', 'bob', '{"userId":"bob"}'),
  ('chat of ann and bob', '1', '{"messageId":"1","senderId":"bob","content":"far' || char(0x2028, 0x2029) || 'apart"}'),
  ('duel', 'duel', '{"id":"duel","seats":[{"userId":"ann"},{"userId":"bob"}],"turns":[[{"PlayerId":"ann"}],[]]}'),
  ('puzzle', 'zebra', '{"PuzzleId":"zebra","OwnerId":"ann","DisplayName":"Zebra","Status":1,"RatingsCount":1}'),
  ('puzzle of ann', 'zebra', 'true'),
  ('puzzle in the catalogue', 'zebra', 'true'),
  ('trend of a puzzle', 'zebra', '6842.5'),
  ('completion of zebra', 'cleo', '{"UserId":"cleo","BestTurns":3,"CompletedAt":"2026-03-02T00:00:00Z"}'),
  ('completion of zebra', 'bob', '{"UserId":"bob","BestTurns":3,"CompletedAt":"2026-03-01T00:00:00Z",' ||
    '"RatedAt":"2026-03-01T00:00:00Z","RatedDifficulty":40,"RatedInterest":60,' ||
    '"RatedComment":"far' || char(0x2028) || 'apart"}');
