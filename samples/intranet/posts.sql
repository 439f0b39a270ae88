-- A reply has the THREAD of its post, and a DEPTH that is longer by a letter.
CREATE TABLE POST (NO INTEGER PRIMARY KEY, TITLE TEXT, BODY TEXT, WRITER TEXT DEFAULT 'Me', VIEWS INTEGER DEFAULT 0,
                   THREAD INTEGER, DEPTH TEXT DEFAULT 'A');
WITH N(I) AS (SELECT 0 UNION ALL SELECT I + 1 FROM N WHERE I < 127)
INSERT INTO POST
SELECT I + 1,
       CASE I % 4 WHEN 0 THEN 'Notes of week ' || (I / 4 + 1) WHEN 1 THEN 'One question' WHEN 2 THEN 'My answer'
                  ELSE 'Car share ' || (I / 4 + 1) END,
       '<p>Text of post ' || (I + 1) || '.</p>',
       CASE WHEN I % 50 = 7 THEN 'O''Neil' WHEN I % 3 = 0 THEN 'Kim' WHEN I % 3 = 1 THEN 'Ann' ELSE 'Raj' END,
       I * 7 % 40,
       CASE I % 4 WHEN 3 THEN I + 1 ELSE I - I % 4 + 1 END,
       CASE I % 4 WHEN 1 THEN 'AA' WHEN 2 THEN 'AAA' ELSE 'A' END
FROM N;
CREATE TRIGGER NEW_THREAD AFTER INSERT ON POST BEGIN UPDATE POST SET THREAD = NO WHERE NO = NEW.NO AND THREAD IS NULL; END;
INSERT INTO POST (NO, TITLE, BODY) VALUES (129, 'Welcome', '<p>This is where <b>all of us</b> write.</p>');
INSERT INTO POST (NO, TITLE, BODY, VIEWS) VALUES (130, 'Summer party', '<p>On <b>Friday</b> in O''Neil''s garden. Please bring:</p><ul><li>a salad</li><li>a chair</li></ul><p>Who comes?</p>', 76);

CREATE TABLE PHOTO (NO INTEGER PRIMARY KEY, FILE TEXT, CAPTION TEXT);
INSERT INTO PHOTO (FILE, CAPTION) VALUES ('office.png', 'Our office'), ('team.png', 'The team'), ('fair.png', 'At the fair'),
    ('trip.png', 'Trip to the lake'), ('cake.png', 'Ten years'), ('run.png', 'City run'), ('party.png', 'Summer party');
