"use strict";

const SERVICE = "/widget/tallowbeak/member";

/** In milliseconds. The game closes the page when it isn't ready after 15 seconds. */
const LONGEST_ANSWER = 6000;

/** In milliseconds, from one press to the next. Whoever double-clicks a price wants the reward once. */
const DOUBLE_CLICK = 500;
const find = id => document.getElementById(id);

// The game opens the page, and sends the member's tokens once the page says that it is ready.
const tell = action => window.gameHost?.(JSON.stringify({ action }));

let tokens;
let isBusy = false;
let lastPurchase = {};

/** The keys of purchases without an answer, by reward. Another press sends the same key, so that the reward is bought only once. */
const openPurchases = {};

window.addEventListener("message", event => {
  const message = typeof event.data === "string" ? JSON.parse(event.data) : event.data;
  if (event.origin !== location.origin || message.action !== "LOYALTY_LOGIN_METADATA" || tokens) return;

  tokens = message.payload;
  open();
});

find("close").addEventListener("click", () => tell("WIDGET_CLOSE"));
tell("WIDGET_READY");

async function open() {
  try {
    const { status, news, rewards } = await ask("GET", "status");
    show(status);
    rewards.forEach(addReward);
    allow(status);
    if (news.some(each => each.type === "TIER_UP")) say(`Welcome among the ${status.currentTierName} members!`);
    else if (news.length) say(`${news.reduce((sum, each) => sum + each.amount, 0)} points have come to you!`);
  } catch {
    document.body.classList.add("closed");
    say("The club can't be reached just now. Please come back later!", true);
  }
  await document.fonts.ready;
  tell("WIDGET_LOADED");
}

async function redeem(reward, row, button) {
  if (isBusy || (lastPurchase.reward === reward && performance.now() - lastPurchase.time < DOUBLE_CLICK)) return;

  isBusy = true;
  lastPurchase = { reward, time: performance.now() };
  allow();
  const key = openPurchases[reward.id] ??= crypto.randomUUID();
  let status;
  try {
    const answer = await ask("POST", `rewards/${reward.id}`, { "Idempotency-Key": key });
    delete openPurchases[reward.id];
    status = answer.status;
    show(status);
    say(answer.thanks);
    replay(row, "won");
  } catch {
    say("That didn't work. Please press it again.", true);
  }
  isBusy = false;
  allow(status);

  // The button has lost the focus while it was disabled. Players who use the keyboard continue from there.
  button.focus({ focusVisible: false });
}

/** Sends a call to the server. If the login has expired, it is renewed, and the call is repeated once. */
async function ask(method, path, headers = {}, isSecondTime = false) {
  const answer = await send(method, path, tokens.accessToken, headers);
  if (answer.status === 401 && !isSecondTime) {
    const renewal = await send("POST", "renewal", tokens.authToken);
    if (renewal.ok) {
      tokens = await renewal.json();
      return ask(method, path, headers, true);
    }
  }
  if (!answer.ok) throw new Error(`${path} was answered ${answer.status}`);
  return answer.json();
}

const send = (method, path, token, headers = {}) =>
  fetch(`${SERVICE}/${path}`, { method, headers: { ...headers, Authorization: `Bearer ${token}` }, signal: AbortSignal.timeout(LONGEST_ANSWER) });

function show(status) {
  const isHighest = status.currentTierLevel === status.nextTierLevel;
  const whole = status.statusCredits + status.statusCreditsToNextTier - status.currentTierThreshold;
  const done = isHighest ? 1 : (status.statusCredits - status.currentTierThreshold) / whole;

  find("medal").src = `/art/${status.currentTierPicture}`;
  find("tier-name").textContent = status.currentTierName;
  find("progress").style.width = `${100 * done}%`;
  find("credits").textContent = isHighest ? write(status.statusCredits) : `${write(status.statusCredits)} / ${write(status.statusCredits + status.statusCreditsToNextTier)}`;
  find("next").textContent = isHighest ? "There is nothing above you." : `${write(status.statusCreditsToNextTier)} more loyalty points to ${status.nextTierName}`;
  find("points").textContent = write(status.redeemPoints);
  replay(find("points"), "changed");
}

function addReward(reward) {
  const row = document.createElement("li"), name = document.createElement("span"), button = document.createElement("button");
  const picture = document.createElement("span");
  picture.append(...[reward.picture, reward.sign].filter(Boolean).map(draw));
  name.textContent = reward.name;
  button.className = "price";
  button.append(draw("clubPoint"), write(reward.price));
  button.dataset.price = reward.price;
  button.setAttribute("aria-label", `${reward.name} for ${reward.price} points`);
  button.addEventListener("click", () => redeem(reward, row, button));
  row.append(picture, name, button);
  find("rewards").append(row);
}

function draw(name) {
  const picture = new Image();
  picture.src = `/art/${name}`;
  picture.alt = "";
  return picture;
}

let points = 0;

/** Enables the buttons of rewards that the member can pay, unless a purchase is running. */
function allow(status) {
  points = status?.redeemPoints ?? points;
  for (const button of document.querySelectorAll(".price")) button.disabled = isBusy || button.dataset.price > points;
}

function say(words, isTrouble = false) {
  find("words").textContent = words;
  find("words").classList.toggle("trouble", isTrouble);
}

function replay(element, motion) {
  element.classList.remove(motion);
  void element.offsetWidth;
  element.classList.add(motion);
}

const write = number => number.toLocaleString("en-US");
