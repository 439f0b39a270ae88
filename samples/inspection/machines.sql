CREATE TABLE MACHINE (CODE TEXT PRIMARY KEY, NAME TEXT, PLACE TEXT);
INSERT INTO MACHINE VALUES
    ('F-310', 'Roof fan', 'Hall 1'),
    ('P-100', 'Feed pump', 'Boiler room'),
    ('P-205', 'Cooling pump', 'Hall 2');
