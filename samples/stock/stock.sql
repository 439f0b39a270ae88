-- A wholesaler: groups in three levels, 2,000 items, and a year of their moves.

-- The code of a group begins with that of its parent.
CREATE TABLE GROUPS (CODE TEXT PRIMARY KEY, PARENT TEXT, NAME TEXT);
INSERT INTO GROUPS VALUES
    ('1', NULL, 'Drinks'),
    ('11', '1', 'Hot drinks'), ('111', '11', 'Coffee'), ('112', '11', 'Tea'),
    ('12', '1', 'Cold drinks'), ('121', '12', 'Juice'), ('122', '12', 'Lemonade'),
    ('2', NULL, 'Food'),
    ('21', '2', 'Pantry'), ('211', '21', 'Pasta'), ('212', '21', 'Rice'),
    ('22', '2', 'Sweets'), ('221', '22', 'Biscuits'), ('222', '22', 'Honey'),
    ('3', NULL, 'Household'),
    ('31', '3', 'Cleaning'), ('311', '31', 'Soap'), ('312', '31', 'Sponges');

CREATE TEMP TABLE BRAND (NAME TEXT);
INSERT INTO BRAND VALUES ('Alder'), ('Birch'), ('Corfield'), ('Dunmore'), ('Elm Hill'), ('Fenwick'), ('Garner'),
    ('Holt'), ('Ingram'), ('Juniper'), ('Kestrel'), ('Linden'), ('Marlow'), ('Norcott'), ('O''Neil'), ('Pryor'),
    ('Quill'), ('Rowan'), ('Selby'), ('Thorne');
CREATE TEMP TABLE GRADE (NAME TEXT);
INSERT INTO GRADE VALUES ('Basic'), ('Classic'), ('Daily'), ('Extra'), ('Family'), ('Fine'), ('Gold'), ('Mini'),
    ('Pure'), ('Select');
CREATE TEMP TABLE LEAF AS SELECT CODE, NAME FROM GROUPS WHERE LENGTH(CODE) = 3 ORDER BY CODE;

-- UNIT: 1 box, 2 pack, 3 crate.
CREATE TABLE ITEM (CODE TEXT PRIMARY KEY, NAME TEXT, GRP TEXT, UNIT TEXT, STOCK INTEGER, PRICE REAL, STATE TEXT);
WITH RECURSIVE N(I) AS (SELECT 0 UNION ALL SELECT I + 1 FROM N WHERE I < 1999)
INSERT INTO ITEM
SELECT 1001 + I, BRAND.NAME || ' ' || GRADE.NAME || ' ' || LEAF.NAME, LEAF.CODE, 1 + I % 3,
       CASE WHEN I % 13 = 4 THEN 0 ELSE 5 + I * 137 % 1400 END, (150 + I * 371 % 4800) / 100.0,
       CASE WHEN I % 13 = 4 THEN 'sold out' ELSE 'in stock' END
FROM N JOIN LEAF ON LEAF.ROWID = 1 + I % 10
       JOIN BRAND ON BRAND.ROWID = 1 + (I / 10 + I % 10 * 7) % 20
       JOIN GRADE ON GRADE.ROWID = 1 + (I / 200 + I % 10 * 3) % 10
ORDER BY I;

CREATE TABLE MOVES (NO INTEGER PRIMARY KEY, DAY TEXT, MONTH TEXT, ITEM TEXT, QTY INTEGER, AMOUNT REAL);
WITH RECURSIVE N(I) AS (SELECT 0 UNION ALL SELECT I + 1 FROM N WHERE I < 19999),
    SALE(I, DAY, QTY) AS (SELECT I, DATE('2023-01-01', (I * 365 / 20000) || ' days'), 1 + I * 31 % 47 FROM N)
INSERT INTO MOVES
SELECT I + 1, DAY, SUBSTR(DAY, 1, 7), ITEM.CODE, QTY, ROUND(QTY * PRICE, 2)
FROM SALE JOIN ITEM ON ITEM.ROWID = 1 + I * 7 % 2000;
CREATE INDEX MOVES_OF_ITEM ON MOVES (ITEM);
