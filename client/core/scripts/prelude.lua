-- What scripts can do with the client. These functions all call the host, which returns true and the results, or false and what went wrong.
--
--   local old
--   old = patch('Town.TimeManager', 'GetServerTime', function(self) return old(self) + 60 end)
--   new('Town.Vector2i', 1, 2)     static('Town.ZOZire').moduleUser     after(task, function(result) ... end)
--   Overloaded methods are named with their types: 'PlayEffect(Object,Int32,Action)'. Values of ref and out parameters follow the result.
--   Optional parameters can be left out. A method that the class inherits is only replaced for objects of this class. If another script has
--   replaced the method before, old is its function. Generic methods take their classes first: node:All(static('Town.Engine.Text')).
--   If the function returns nothing after it has called old, the result of that counts.

local host, object = ...

local function checked(ok, ...)
  if ok then return ... end
  error((...), 0)
end

local function operation(name)
  return function(...) return checked(host(name, ...)) end
end

new, static, after, restore, print = operation 'new', operation 'static', operation 'after', operation 'restore', operation 'print'

function patch(class, method, replacement)
  local id, before = checked(host('patch', class, method, replacement))
  return before or function(...) return checked(host('original', id, ...)) end
end

-- The client's objects: read fields and properties by name and call methods with a colon, static ones also with a dot.
-- Lists have their items from 1 to #list. Where the client expects a list, pass a table: row.icon = {'items', 'egg'}.
-- Tuples and bytes are such lists, too; tostring(bytes) is the text in them. Only a stream gives a text itself: stream:ToArray().
-- A dictionary is made of a table with its keys, and read with prices:get_Item('egg').
local get, call = operation 'get', operation 'call'

function object.__index(self, name)
  local is_method, value = get(self, name)
  if not is_method then return value end
  return function(...)
    if rawequal((...), self) then return call(self, name, select(2, ...)) end
    return call(self, name, ...)
  end
end

object.__newindex, object.__len, object.__gc = operation 'set', operation 'count', operation 'free'
object.__tostring, object.__eq = operation 'text', operation 'equal'
object.__call = operation 'invoke' -- an action that a replaced method was given: ok()
object.__metatable, object.__name = false, 'object'

-- The host reads all scripts as text: they can't load bytecode or files themselves.
local load_any = load
function load(chunk, name, _, environment) return load_any(chunk, name, 't', environment or _G) end
dofile, loadfile = nil, nil

local loaded = {}
function require(name)
  if loaded[name] == nil then
    local chunk, problem = load_any(checked(host('module', name)), '@' .. name .. '.lua', 't')
    if not chunk then error(problem, 0) end
    loaded[name] = chunk(name) or true
  end
  return loaded[name]
end
