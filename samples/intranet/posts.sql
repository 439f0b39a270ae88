CREATE TABLE POST (NO INTEGER PRIMARY KEY, TITLE TEXT, BODY TEXT);
INSERT INTO POST VALUES (1, 'Welcome', '<p>This is where <b>all of us</b> write.</p>');
INSERT INTO POST VALUES (2, 'Summer party', '<p>On <b>Friday</b> in O''Neil''s garden. Please bring:</p><ul><li>a salad</li><li>a chair</li></ul><p>Who comes?</p>');
