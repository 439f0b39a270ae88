CREATE TABLE FLEET (NO INTEGER PRIMARY KEY, MODEL TEXT, PHOTOS TEXT, CLIP TEXT, PORTRAIT TEXT);
INSERT INTO FLEET VALUES (1, 'Van', '', 'Waits for new tyres', '');
INSERT INTO FLEET VALUES (2, 'Saloon', 'red.jpg,green.jpg,yellow.jpg,white.jpg,blue.jpg', 'round.mp4', '');
