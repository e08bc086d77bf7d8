-- What defines the tables of players' databases, as version 10 of the file has it. It stays as it is when later versions add to it.
CREATE TABLE players (
    id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, created INTEGER NOT NULL,
    display_name TEXT NOT NULL DEFAULT '', avatar TEXT NOT NULL DEFAULT '', last_seen INTEGER NOT NULL, login_round INTEGER NOT NULL DEFAULT 0, kept_logins TEXT NOT NULL DEFAULT '') WITHOUT ROWID;
CREATE TABLE identities (
    kind TEXT NOT NULL, value TEXT NOT NULL, player TEXT NOT NULL REFERENCES players,
    PRIMARY KEY (kind, value)) WITHOUT ROWID;
CREATE TABLE amounts (
    player TEXT NOT NULL REFERENCES players, kind TEXT NOT NULL, code TEXT NOT NULL, amount INTEGER NOT NULL, checksum INTEGER,
    PRIMARY KEY (player, kind, code)) WITHOUT ROWID;
CREATE TABLE documents (
    player TEXT NOT NULL REFERENCES players, feature TEXT NOT NULL, key TEXT NOT NULL, json TEXT NOT NULL, checksum INTEGER,
    PRIMARY KEY (player, feature, key)) WITHOUT ROWID;
CREATE TABLE replies (
    player TEXT NOT NULL, call TEXT NOT NULL, key TEXT NOT NULL, at INTEGER NOT NULL,
    status INTEGER NOT NULL, code INTEGER NOT NULL, body TEXT NOT NULL, PRIMARY KEY (player, call, key)) WITHOUT ROWID;
CREATE TABLE notifications (
    number INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL REFERENCES players, subject TEXT NOT NULL,
    content TEXT NOT NULL, code INTEGER NOT NULL, sender TEXT, created INTEGER NOT NULL);
CREATE TABLE ended_logins (login TEXT PRIMARY KEY, until INTEGER NOT NULL) WITHOUT ROWID;
CREATE TABLE contest_boards (id INTEGER PRIMARY KEY AUTOINCREMENT, run TEXT NOT NULL, usual INTEGER NOT NULL, level INTEGER NOT NULL);
CREATE TABLE contestants (
    board INTEGER NOT NULL REFERENCES contest_boards, player TEXT NOT NULL REFERENCES players,
    score INTEGER NOT NULL, joined INTEGER NOT NULL, PRIMARY KEY (board, player)) WITHOUT ROWID;
CREATE TABLE loyalty_handoffs (id TEXT PRIMARY KEY, expires INTEGER NOT NULL, player TEXT REFERENCES players) WITHOUT ROWID;
CREATE TABLE loyalty_members (
    player TEXT PRIMARY KEY REFERENCES players, credits INTEGER NOT NULL, points INTEGER NOT NULL CHECK (points >= 0)) WITHOUT ROWID;
CREATE TABLE loyalty_news (
    number INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL REFERENCES players, type TEXT NOT NULL, amount INTEGER NOT NULL,
    created INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0);
CREATE TABLE loyalty_redemptions (
    player TEXT NOT NULL REFERENCES players, key TEXT NOT NULL, reward TEXT NOT NULL, token TEXT NOT NULL, redeemed INTEGER NOT NULL, prize TEXT, thanks TEXT,
    PRIMARY KEY (player, key)) WITHOUT ROWID;
CREATE TABLE accounts (id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, passphrase TEXT NOT NULL, created INTEGER NOT NULL, reserved_until INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
CREATE TABLE account_tokens (
    hash TEXT PRIMARY KEY, account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE, expires INTEGER NOT NULL) WITHOUT ROWID;
CREATE INDEX identities_of_player ON identities (player);
CREATE INDEX notifications_of_player ON notifications (player, number);
CREATE INDEX contest_boards_of_run ON contest_boards (run, id);
CREATE INDEX loyalty_news_of_player ON loyalty_news (player, is_read);
CREATE INDEX ended_logins_by_end ON ended_logins (until);
CREATE INDEX loyalty_handoffs_by_end ON loyalty_handoffs (expires);
CREATE INDEX players_by_visit ON players (last_seen);
CREATE INDEX account_tokens_of_account ON account_tokens (account);
PRAGMA user_version = 10;
